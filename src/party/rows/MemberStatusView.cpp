/*
 * Fills one card from one party unit: names and signs, might and gauges, story counts and event
 * marks. Initialize keeps the setting and then runs the Show methods, which read everything from
 * it; ShowParameters works out the status values once and hands them to ShowHp. Over-drive comes
 * from the unit's status or, in wall defence, from the hub. GetCampChapter turns the quest into a
 * difficulty and chapter, by which the stories are filtered and the camp balloon is decided. Parts
 * bound as optional may be missing from a card, so the HP gauge and the font materials are checked
 * before use.
 */
#include "party/rows/MemberStatusView.hpp"

#include "core/util/StringExtensions.hpp"
#include "crew/MemberName.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/event/WallDefenses.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/event.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MemberStatusView)

namespace
{

// The whole of the HP penalty, which is counted in ten-thousandths.
constexpr int64_t TenThousand = 10000;

void SetTexts(const std::vector<Handle<Label>>& labels, const std::string& text)
{
    for (const auto& label : labels)
        UIUtil::SetText(label, text);
}

// A total of 0 means there is nothing to count and shows "--" and "/--" instead of "0" and "/0"; 3
// of 5 shows "3" and "/5".
void ShowStoryCount(Label* known, Label* all, int64_t knownCount, int64_t allCount)
{
    UIUtil::SetText(known, allCount > 0 ? std::to_string(knownCount) : "--");
    UIUtil::SetText(all, "/" + (allCount > 0 ? std::to_string(allCount) : "--"));
}

} // namespace

void MemberStatusView::Bind(SceneFields& fields)
{
    // These are needed on each card: the rarity and both icons are used later without a check.
    fields.Bind(NAMED(_levelTexts, _mightTexts, _attackText, _speedText, _characterNameText, _charaImage,
        _weaponTypeIcon, _attributionIcon, _rarity));
    fields.BindOptional(NAMED(_styleNameText, _roleText, _campEpisodeText, _campEpisodeMaxText, _abilityNumText,
        _abilityMaxNumText, _odNumText, _campInfoBalloon, _nullAbilityNumRoot, _nullKeyCharaIcon, _nullEventBonus,
        _nullEventBonusValue, _eventBonusValueText, _hpGauge, _odGauge, _fontMaterialContainer, _nullDispStatusSet));
}

// The unit must be there, with its style and character, as they are read without a check. A guest
// or a missing quest is allowed and only changes what is shown.
void MemberStatusView::Initialize(const Setting& setting)
{
    // Kept first, because the Show methods below read _setting and not the argument.
    _setting = setting;
    // The load is held in _strip, where IsLoading can watch it and ClearImage can cancel it.
    SpriteManager::SetStyleStrip(_charaImage, setting.Unit->Style->StyleId, _strip);
    ShowNames();
    // A guest's quest is held back here, so their element gets no arrow and their weapon is rated
    // against an empty list.
    ShowSigns(_attributionIcon, _weaponTypeIcon, *_setting.Unit,
        _setting.QuestInfo && !_setting.IsGuest ? &*_setting.QuestInfo : nullptr);
    ShowParameters();
    ShowStories();
    ShowEventBonus();
}

void MemberStatusView::ClearImage()
{
    _strip.Cancel();
    UIUtil::SetDisplay(_charaImage, false);
}

void MemberStatusView::SetDispStatusType(DispStatusType type)
{
    // Exactly the set whose index equals the type is shown: type 1 shows the second and hides the
    // others. A type past the end hides them all.
    for (size_t i = 0; i < _nullDispStatusSet.size(); ++i)
        UIUtil::SetDisplay(_nullDispStatusSet[i], i == size_t(type));
}

// ---- who it is

void MemberStatusView::ShowNames()
{
    const ClientPartyUnitData& unit = *_setting.Unit;
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(unit.Style->StyleId);
    SetTexts(_levelTexts, std::to_string(unit.Chara->Lv));
    UIUtil::SetText(_characterNameText, GetMemberName(unit.Chara->CharaId, unit.UserId));
    UIUtil::SetText(_styleNameText, style ? style->DisplayName : Text());
    UIUtil::SetText(_roleText, GetRoleDisplayName(style, Master()));
    _rarity->Initialize(unit.Style);
}

void MemberStatusView::ShowSigns(AttributionIcon* attributionIcon, WeaponTypeIcon* weaponTypeIcon,
    const ClientPartyUnitData& unit, const PartyEditQuestInfo* questInfo)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(unit.Style->StyleId);
    List<MstAttributionEnum> recommended;
    // The magic element goes in front of the physical ones: M with {A, B} gives {M, A, B}. Without
    // a quest the list stays empty.
    if (questInfo)
    {
        const auto [magic, physical] = questInfo->GetRecommendAttributions();
        recommended = physical;
        recommended.insert(recommended.begin(), magic);
    }
    // A style without a record looks up category 0. If no category is found, the icon gets type 0
    // and no status.
    const auto category = Master().Get<MstWeaponCategoryRecord>().Get(style ? style->WeaponCategoryId : 0);
    weaponTypeIcon->Initialize(category ? category->Id : 0,
        category ? WeaponTypeIcon::CalcStatusType(category->MainAttribution, recommended) : StatusType::None);

    const auto magic = GetMagicAttribution(style, Master());
    const auto weapon = unit.Weapon ? Master().Get<MstWeaponRecord>().Get(unit.Weapon->WeaponId) : nullptr;
    // The weapon adds an element of its own only when it is equipped, has a record and its
    // attribution is above 0; otherwise None goes into the rating below.
    const auto weaponMagic = weapon && weapon->Attribution > 0
        ? Master().Get<MstMagicAttributionRecord>().Get(weapon->Attribution)
        : nullptr;
    const auto attribution = magic ? magic->Attribution : MstAttributionEnum::None;
    // The arrow needs both a magic element and a quest. The element itself is shown without a
    // quest too.
    attributionIcon->Initialize(attribution,
        magic && questInfo ? AttributionIcon::CalcStatusType(attribution, recommended,
                                 weaponMagic ? weaponMagic->Attribution : MstAttributionEnum::None)
                           : StatusType::None);
}

// ---- how strong

void MemberStatusView::ShowParameters()
{
    // This stays a named local because CharacterParameter is given a pointer into it; without a
    // quest the pointer is null.
    const auto mightSetting = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    const CharacterParameter parameter(*_setting.Unit, mightSetting ? &*mightSetting : nullptr);
    const StatusParam& param = parameter.GetStatusParam();
    // A guest's numbers are written plainly, a member's with separators: 12345 against 12,345.
    const auto write = [this](int64_t value)
    { return _setting.IsGuest ? std::to_string(value) : StringExtensions::WithComma(value); };
    SetTexts(_mightTexts, write(param.Might()));
    UIUtil::SetText(_attackText, write(param.GetParam(MstCharaStatusTypeEnum::Attack)));
    UIUtil::SetText(_speedText, write(param.GetParam(MstCharaStatusTypeEnum::Agility)));

    // The sign of the difference picks the look: might 1200 on a base of 1000 gives 200 and
    // "Status_Up", 900 gives -100 and "Status_Down", and an equal value takes "Status_UpMix".
    const int64_t more = param.Might() - param.BaseMight();
    FontMaterial look;
    // If there is no container or it lacks that material, the labels keep the look they have.
    if (_fontMaterialContainer
        && _fontMaterialContainer->TryGetMaterial(more == 0 ? "Status_UpMix"
                : more > 0                                  ? "Status_Up"
                                                            : "Status_Down",
            look))
        for (const auto& text : _mightTexts)
            look.ApplyTo(text);
    ShowHp(param);
    ShowOverDrive();
}

void MemberStatusView::ShowHp(const StatusParam& param)
{
    if (!_hpGauge)
        return;
    const int64_t maxHp = param.GetParam(MstCharaStatusTypeEnum::MaxHitPoint);
    const CharaStatusData* status = _setting.Unit->Status;
    // Outside a dungeon, or without a status, the gauge is simply full at the maximum.
    if (_setting.ParamType != PartyEditParamType::Dungeon || !status)
        _hpGauge->SetValue(maxHp, 1);
    else if (maxHp < 1)
        _hpGauge->SetValue(status->Hp, 1);
    else
    {
        // Clamped so that the share below stays between 0 and 1: 2500 becomes 0.25, and 12000
        // counts as 10000.
        const int64_t penalty = std::clamp<int64_t>(status->MaxHpPenaltyRatio, 0, TenThousand);
        // A member shows at least LeastHp but never more than the maximum, which has the last
        // word: 300 points with a LeastHp of 500 and a maximum of 400 show 400. A guest's points
        // are taken as they are.
        int64_t hp = _setting.IsGuest ? status->Hp : std::min(std::max(status->Hp, _setting.LeastHp), maxHp);
        // Under a complete penalty somebody with points left still shows 1, while 0 stays 0.
        if (hp > 0 && penalty == TenThousand)
            hp = 1;
        _hpGauge->SetValue(hp, float(hp) / float(maxHp), float(penalty) / TenThousand);
    }
    _hpGauge->SetStatus(true, true, !_setting.IsGuest);
}

// A quest with a wall defence record takes the points from WallDefenses, by wall and style, even
// if the unit has a status. Otherwise the status counts, and without one the points are 0.
float MemberStatusView::GetOverDriveShare(const ClientPartyUnitData& unit, const PartyEditQuestInfo* questInfo)
{
    const auto wall = questInfo ? questInfo->WallDefenseRecord : nullptr;
    const int64_t point = wall ? Hub<WallDefenses>()->GetOverDrivePoint(wall->Id, unit.Style->StyleId)
        : unit.Status          ? unit.Status->OverDrivePoint
                               : 0;
    const auto row = GetBattleSystemTypeParamRecord(
        Master().Get<MstBattleSystemTypeParamRecord>(), MstBattleSystemTypeEnum::MaxOverDrive);
    // 250 points of 1000 give 0.25, and more than the maximum gives 1. A missing row or a maximum
    // of 0 gives 0 and avoids the division.
    return row && row->Param > 0 ? std::clamp(float(point) / float(row->Param), 0.0f, 1.0f) : 0;
}

void MemberStatusView::ShowOverDrive()
{
    // Over-drive is shown for dungeons and wall defence alone; the other parameter types show an
    // empty gauge and "0".
    const bool isKept =
        _setting.ParamType == PartyEditParamType::Dungeon || _setting.ParamType == PartyEditParamType::WallDefense;
    const float share =
        isKept ? GetOverDriveShare(*_setting.Unit, _setting.QuestInfo ? &*_setting.QuestInfo : nullptr) : 0;
    UIUtil::SetGaugeValue(_odGauge, share);
    // The cast cuts off the fraction, so 0.999 reads 99.
    UIUtil::SetText(_odNumText, std::to_string(int(share * 100)));
}

// ---- what is known of them

std::pair<MstQuestDifficultyEnum, int64_t> MemberStatusView::GetCampChapter() const
{
    // Zeros come back unless the quest belongs to a camp event and has a record. A camp quest
    // without a world layer still gives its difficulty, with chapter 0, so callers must test the
    // two separately.
    const auto& info = _setting.QuestInfo;
    if (!info || !IsCamp(info->EventType) || !info->QuestRecord)
        return {};
    const auto layer = GetWorldLayerRecord(info->QuestRecord, Master());
    return {info->QuestRecord->QuestDifficultyType,
        layer ? GetChapterId(Master().Get<MstDramaChapterRecord>(), layer->Id) : 0};
}

MemberStatusView::Stories MemberStatusView::CountBondStories() const
{
    Stories count;
    // Stories are counted only for a unit that IsOwner accepts; for others the zeros end up as
    // "--".
    if (!_setting.Unit->IsOwner())
        return count;
    const auto [difficulty, chapterId] = GetCampChapter();
    const auto maps = Hub<StoryMaps>();
    const auto layers = maps->GetReachedWorldLayer(false);
    const auto read = Hub<StoryProgress>()->GetReadDramaSceneIds();
    const auto contains = [](const List<int64_t>& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); };
    for (const auto& scene : GetCharaBondDramaList(Master(), difficulty, chapterId, _setting.Unit->Chara->CharaId))
    {
        const int64_t layer = GetWorldLayerId(scene, Master());
        // A scene in a layer not yet reached is left out of the total too, not just of the known
        // ones.
        if (!contains(layers, layer))
            continue;
        const auto layerMaps = maps->GetLayerMaps(layer);
        const auto isOpenInAnother = [&maps](const Ref<MapData>& map)
        {
            return map->Difficulty == MstQuestDifficultyEnum::Another
                && maps->IsOpenMap(map->MapId, MstQuestDifficultyEnum::Another);
        };
        // A scene that opens only in Another waits until one map of its layer is open there.
        // none_of is true for an empty list, so the empty check is needed to keep scenes whose
        // layer has no maps.
        if (IsDramaReleaseOnlyAnother(scene, Master(), MstDramaSceneConditionTypeEnum::OpenMapPlace)
            && !layerMaps.empty() && std::ranges::none_of(layerMaps, isOpenInAnother))
            continue;
        ++count.All;
        // Adds 1 if the scene has been read. Both numbers grow in the same pass, so Known can't
        // exceed All.
        count.Known += contains(read, scene->Id);
    }
    return count;
}

MemberStatusView::Stories MemberStatusView::CountStoryPanels() const
{
    Stories count;
    const auto [difficulty, chapterId] = GetCampChapter();
    for (const auto& panel : Hub<AbilityPanels>()->GetAbilityPanelList(_setting.Unit->Style->StyleId, true).Panels)
    {
        const auto condition = ClientAbilityPanelTable::GetAbilityPanelConditionRecord(panel);
        // Only panels unlocked by reading a scene count as stories.
        if (!condition || condition->CondType != MstAbilityPanelConditionTypeEnum::DramaSceneRead)
            continue;
        const auto scene = Master().Get<MstDramaSceneRecord>().Get(condition->DramaSceneId);
        // Chapter 0 filters nothing; with chapter 3, a scene of chapter 5 is dropped.
        const bool isOfOtherChapter = chapterId > 0 && scene && scene->ChapterId != chapterId;
        // Applies only when a camp difficulty is known and it isn't Another.
        const bool isOnlyInAnother = difficulty != MstQuestDifficultyEnum{}
            && difficulty != MstQuestDifficultyEnum::Another && scene
            && IsDramaReleaseOnlyAnother(scene, Master(), MstDramaSceneConditionTypeEnum::OpenMapPlace);
        // For a guest none of these filters apply: each panel with a scene condition counts, even
        // if the scene has no record.
        if (!_setting.IsGuest && (!scene || isOfOtherChapter || isOnlyInAnother))
            continue;
        ++count.All;
        count.Known += panel->IsUnlock;
    }
    return count;
}

void MemberStatusView::ShowStories()
{
    const ClientPartyUnitData& unit = *_setting.Unit;
    const Stories bond = CountBondStories(), panels = CountStoryPanels();
    ShowStoryCount(_campEpisodeText, _campEpisodeMaxText, bond.Known, bond.All);
    ShowStoryCount(_abilityNumText, _abilityMaxNumText, panels.Known, panels.All);
    UIUtil::SetDisplay(_nullAbilityNumRoot, panels.All > 0);

    const auto [difficulty, chapterId] = GetCampChapter();
    // A chapter above 0 comes only from a quest with a record. Because canCamp is tested before
    // HasCampStory, the quest is dereferenced only when it exists; keep that order.
    const bool canCamp =
        chapterId > 0 && difficulty != MstQuestDifficultyEnum{} && (_setting.IsGuest || IsPartyEditable(unit.Style));
    UIUtil::SetDisplay(
        _campInfoBalloon, bond.All > 0 && canCamp && HasCampStory(unit.Chara, _setting.QuestInfo->QuestRecord));
}

void MemberStatusView::ShowEventBonus()
{
    const auto& info = _setting.QuestInfo;
    // The quest is dropped unless its event type has key characters; layer is then null as well
    // and the icon is hidden.
    const auto quest = info && IsKeyCharacter(info->EventType) ? info->QuestRecord : nullptr;
    const auto layer = quest ? GetWorldLayerRecord(quest, Master()) : nullptr;
    UIUtil::SetDisplay(_nullKeyCharaIcon, layer && IsKeyCharacter(layer, Master(), _setting.Unit->Chara->CharaId));
    // Without a quest the list is empty, so the search finds nothing and the mark is hidden.
    const auto styles = info ? info->GetEventBonusStyleId() : List<int64_t>();
    UIUtil::SetDisplay(_nullEventBonus, std::ranges::find(styles, _setting.Unit->Style->StyleId) != styles.end());

    const ClientPartyUnitData& unit = *_setting.Unit;
    const int64_t bonus = info && info->SeasonChallengeRecord && !_setting.IsGuest // in hundredths of a percent
        ? GetSeasonChallengeBonusValue(
              info->SeasonChallengeBattleSetting, Master(), unit.Style, unit.BlessingSpirit, unit.Accessory)
        : 0;
    UIUtil::SetDisplay(_nullEventBonusValue, bonus > 0);
    // Whole percents only: 1250 becomes "+12%". The text is written even when the bonus is 0 and
    // its root is hidden.
    UIUtil::SetText(_eventBonusValueText, "+" + StringExtensions::WithComma(bonus / 100) + "%");
}

} // namespace App
