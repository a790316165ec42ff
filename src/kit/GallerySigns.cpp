/*
 * Fills small widgets with fixed sample values so that their states can be seen side by side.
 * After the login check, WhenStarted first copies templates under their parents through the four
 * Show methods, then gives values to the widgets that already stand in the scene. Attribution and
 * weapon type buttons get this scene object as their parent, so their taps come back here and flip
 * the mark; the check button does the same through a callback.
 */
#include "data/queries/style/ClientSkillData.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "kit/buttons/AttributionButton.hpp"
#include "kit/buttons/CommonCheckButton.hpp"
#include "kit/buttons/TextIconButton.hpp"
#include "kit/buttons/WeaponTypeButton.hpp"
#include "kit/cells/MagicStoneAbilityItem.hpp"
#include "kit/cells/MainStoryAlbumSet.hpp"
#include "kit/cells/WeaponBonusListItem.hpp"
#include "kit/icons/AttackAreaIcon.hpp"
#include "kit/icons/CharacterConditionIcon.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/icons/EmblemKnightIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/icons/KeyCharacterIcon.hpp"
#include "kit/icons/SkillIcon.hpp"
#include "kit/marks/CombineText.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "kit/marks/CommonCustomSelect.hpp"
#include "kit/marks/CommonInfoTimeLimit.hpp"
#include "kit/marks/CommonInfoUpDown.hpp"
#include "kit/marks/CommonRemainTime.hpp"
#include "kit/marks/FormationInfo.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"
#include "kit/marks/StarOfFateGauge.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// Small signs, plates and buttons in the scene that shows every widget. Many of them ask the design data.
class GallerySigns final : public QelComponent,
                           public IEventSystemAttributionButton,
                           public IEventSystemWeaponTypeButton
{
public:
    // The button doesn't touch its mark on a tap but sends this call to its parent, so without the
    // flip here the mark would stay as it was. IsCheckMark reads the mark's own visibility, which
    // is why no state is kept in this class.
    void OnTapAttributionButton(AttributionButton* button) override { button->SetCheckMark(!button->IsCheckMark()); }
    void OnTapWeaponTypeButton(WeaponTypeButton* button) override { button->SetCheckMark(!button->IsCheckMark()); }

private:
    void Bind(SceneFields& fields) override
    {
        // Parents and templates go together by name: copies of _item land under _items, and so on.
        // The four button templates share _buttons.
        fields.Bind(NAMED(_items, _buttons, _steps, _skills, _slots, _bonuses, _item, _attributionButton,
            _weaponTypeButton, _textIconButton, _checkButton, _step, _skill, _slot, _bonus));
        // These stand in the scene once and are set up directly, without Instantiate.
        fields.Bind(NAMED(_badge, _remainTime, _upDown, _gauge, _limits, _rank, _some, _all, _formation, _album,
            _rarity, _area, _emblem, _keyCharacter, _timeLimit, _level));
    }
    void WhenStarted() override
    {
        // Leaves before the first Instantiate, so without a login the parents get no copies.
        if (!QueryContext().Player->IsLogin())
            return;
        ShowItems();
        ShowButtons();
        ShowSteps();
        ShowWeaponParts();
        _album->Initialize(1000, AlbumMode::Browse);
        _rarity->Initialize(3, 5);
        _area->Initialize(AttackArea::Multiple);
        _emblem->Initialize(200);
        _keyCharacter->Setup(GetSceneObject(), 11013, true);
        _timeLimit->SetTimeDisp(MakeTime(2031, 4, 5, 6, 7));
        _level->SetText("15");

        _badge->SetNumBadge(120);
        // The end is reckoned from the current time, so the sample has five hours left at the
        // start whatever the day.
        _remainTime->SetTime({}, Time() + Span{5 * TicksPerHour});
        _upDown->SetUp(true, 1500);
        // SetUp goes first, so that the animation plays on the values given there.
        Run(_upDown->PlayAnimation());
        _gauge->Initialize(1101000, 40, 60);
        _gauge->SetGaugePartRarityBreak(true, 2);
        _limits->Initialize({.Step = 1});
        _limits->SetParam(2);
        _rank->Initialize(MstContributionRankEnum::APRank);
        _some->Initialize(10);
        // Three of ten here and ten of ten below, so that a partial and a full selection are both
        // to be seen.
        _some->SetSelectNum(3);
        _all->Initialize(10);
        _all->SetSelectNum(10);
        _formation->Initialize(Master().Get<MstBattleFormationRecord>().Get(2));
    }

    void ShowItems()
    {
        using enum MstItemTypeEnum;
        const std::pair<MstItemTypeEnum, int64_t> items[] = {{BasicItem, int64_t(MstBasicItemIdEnum::Gold)},
            {WeaponMaterial, 3}, {Title, 90001}, {Style, 1101101}, {Weapon, 3001}, {Spirit, 40003}, {Accessory, 70001},
            {StarOfFate, 1101100}, {PanelPointItem, 11012}, {GachaTicket, 5}, {EventItem, 20}, {MagicStone, 210002}};
        // Each of the twelve icons gets a model of its own with a count of 12. The third argument
        // is true for the weapon alone.
        for (const auto& [type, id] : items)
            Instantiate<ItemModelIcon>(_item, _items)
                ->Initialize(MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = 12}), true,
                    type == Weapon, true);
    }

    void ShowButtons()
    {
        using enum MstAttributionEnum;
        // Fire starts marked and the other three don't, so both looks are there before the first
        // tap. The weapon types below do the same with 7 and 1.
        for (const auto attribution : {None, Fire, Wind, Slash})
            Instantiate<AttributionButton>(_attributionButton, _buttons)
                ->Initialize(GetSceneObject(), attribution, attribution == Fire);
        for (const int64_t category : {1, 7})
            Instantiate<WeaponTypeButton>(_weaponTypeButton, _buttons)
                ->Initialize(GetSceneObject(), category, category == 7);
        Instantiate<TextIconButton>(_textIconButton, _buttons)->Initialize(GetSceneObject(), {.Id = 1000}, true);
        const auto check = Instantiate<CommonCheckButton>(_checkButton, _buttons);
        check->Initialize("", 1, true);
        // This button knows no parent. It looks up OnTap at the moment of the tap, so assigning it
        // after Initialize is early enough.
        check->OnTap = {this, [](CommonCheckButton* button) { button->SetCheckMark(!button->IsCheckMark()); }};
    }

    void ShowSteps()
    {
        using Icon = CharacterConditionIcon;
        // Fields that are left out keep the defaults of Setting: the third entry does without
        // ConditionCharaExists, and the last two set nothing but DispMode.
        const Icon::Setting settings[] = {
            {.CharaId = 11010, .ConditionDramaReaded = true, .ConditionCharaExists = true, .CharaAutoDisplay = true},
            {.CharaId = 11011, .ConditionCharaExists = true, .CharaAutoDisplay = true, .Suspend = true},
            {.CharaId = 11012, .CharaAutoDisplay = true},
            {.DispMode = Icon::DispMode::StepAchieved},
            {.DispMode = Icon::DispMode::StepBlank},
        };
        for (const auto& setting : settings)
        {
            const auto icon = Instantiate<Icon>(_step, _steps);
            // Setup has to come before Display, which is given nothing of its own to show.
            icon->Setup(setting);
            icon->Display();
        }
        // The list pairs a slot with a skill; the slot isn't used here. How many icons appear
        // follows from the data.
        for (const auto& [slot, skill] : ClientSkillData::GetDefaultSkillList(1101000))
            Instantiate<SkillIcon>(_skill, _skills)->Initialize(skill);
    }

    void ShowWeaponParts()
    {
        // From a slot without a stone to one that can be touched: the first entry leaves SlotIndex
        // and MagicStoneId at their defaults, the last one adds TouchEnable.
        const MagicStoneAbilityItem::Setting slots[] = {{.TargetCategoryIds = {0}},
            {.SlotIndex = 1, .MagicStoneId = 210002, .TargetCategoryIds = {2}},
            {.SlotIndex = 2, .MagicStoneId = 210005, .TouchEnable = true, .TargetCategoryIds = {5, 1}}};
        for (const auto& slot : slots)
            Instantiate<MagicStoneAbilityItem>(_slot, _slots)->Setup(slot);
        const auto weapon = CreateDummyWeaponData(3001, false, 3, 1);
        // Both items get the same weapon and differ in the step alone.
        for (const int step : {1, 2})
            Instantiate<WeaponBonusListItem>(_bonus, _bonuses)->Initialize(weapon, step);
    }

    Handle<SceneObject> _items, _buttons, _steps, _skills, _slots, _bonuses;
    Ref<const Template> _item, _attributionButton, _weaponTypeButton, _textIconButton, _checkButton, _step, _skill,
        _slot, _bonus;
    Handle<CommonBadge> _badge;
    Handle<CommonRemainTime> _remainTime;
    Handle<CommonInfoUpDown> _upDown;
    Handle<StarOfFateGauge> _gauge;
    Handle<SimpleInfoLimitBreakIconList> _limits;
    Handle<ContributionRankIcon> _rank;
    Handle<CommonCustomSelect> _some, _all;
    Handle<FormationInfo> _formation;
    Handle<MainStoryAlbumSet> _album;
    Handle<RarityIconList> _rarity;
    Handle<AttackAreaIcon> _area;
    Handle<EmblemKnightIcon> _emblem;
    Handle<KeyCharacterIcon> _keyCharacter;
    Handle<CommonInfoTimeLimit> _timeLimit;
    Handle<CombineText> _level;
};

HOVRA_COMPONENT(GallerySigns)

} // namespace App
