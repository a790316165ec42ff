/*
 * Fills a row with a quest's picture, marks, first rewards and state. Initialize stores the quest
 * and the result of its check before anything else, because the Show methods and IsPlayable read
 * them from the fields. A derived row supplies the picture of a coat through LoadStylePicture.
 * Rows can be filled again, so each mark is set both ways, shown or hidden.
 */
#include "kit/coast/WorldMapQuestRow.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void WorldMapQuestRow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemImage, _itemModelIcons, _nullStyle, _nullIcon, _lockBase, _newMark, _commonInfoTimeLimit,
        _worldMapIndicatorLayout, _toggleAnimation, _keyCharaIcon));
    fields.BindOptional(NAMED(_lockIcon, _rarityBreakIcon, _eventStoryIcon, _sideStoryInfo, _behindDoor, _abilityIcon));
}

WorldMapQuestRow::Look WorldMapQuestRow::GetLook(MstQuestTypeEnum type)
{
    using enum MstQuestTypeEnum;
    switch (type)
    {
    case Style: return Look::Style;
    case RarityBreak: return Look::RarityBreak;
    case Fragment: return Look::Fragment;
    case Sub:
    case Daily: return Look::Sub;
    case SideStory:
    case EventStory: return Look::EventStory;
    default: return Look::None;
    }
}

void WorldMapQuestRow::Initialize(const Ref<const MstQuestRecord>& quest,
    const Ref<const MstWorldMapPlaceRecord>& place, CheckResult playable, bool isNew)
{
    _questRecord = quest;
    _playable = playable;
    ShowPicture(place);
    ShowMarks();
    ShowRewards();

    const auto [step, steps] = GetWorldQuestStep(quest, Master(), GetNextOpenQuestClearTable());
    _worldMapIndicatorLayout->Initialize(step, steps);
    UIUtil::SetDisplay(_lockIcon, !IsPlayable());
    UIUtil::SetDisplay(_lockBase, !IsPlayable());
    // Comes on top of the lock marks, since this result isn't Playable either.
    UIUtil::SetDisplay(_behindDoor, playable == CheckResult::TargetStyleNotPartyEditable);
    UIUtil::SetDisplay(_newMark, isNew);
    const bool isLimited = _commonInfoTimeLimit->SetTimeDisp(GetQuestConditionTimeLimit(quest, Master()));
    // The clip shows the two signs in turn, so it runs only when both are there; with one, that
    // sign would keep vanishing.
    if (isLimited && isNew)
        UIUtil::PlaySafe(_toggleAnimation, "Default");
    else // wherever they stood, both signs can be read
    {
        _toggleAnimation->Stop();
        _toggleAnimation->Sample();
    }
}

void WorldMapQuestRow::ShowPicture(const MstWorldMapPlaceRecord* place)
{
    const int64_t styleId = GetQuestTargetStyle(_questRecord, Master()).first;
    const bool isAboutStyle = styleId > 0, hasIcon = !isAboutStyle && place && place->IconId > 0;
    UIUtil::SetDisplay(_nullStyle, isAboutStyle);
    // The frame for places also surrounds the event story icon. A look without that icon gets no
    // frame when the place has no picture.
    UIUtil::SetDisplay(_nullIcon, !isAboutStyle && (hasIcon || _eventStoryIcon));
    UIUtil::SetDisplay(_eventStoryIcon, !isAboutStyle && !hasIcon);
    // The former quest's picture and sign go first. If this one has neither a coat nor a place's
    // icon, they stay hidden.
    UIUtil::SetDisplay(_itemImage, false);
    UIUtil::SetDisplay(_keyCharaIcon, false);
    if (isAboutStyle)
    {
        LoadStylePicture(styleId);
        _keyCharaIcon->Initialize(GetChara(Master(), styleId));
    }
    else if (hasIcon)
        SpriteManager::SetWorldMapIconImage(_itemImage, place->IconId, _loadInfo);
}

void WorldMapQuestRow::ShowMarks()
{
    const auto panels = GetOpenAbilityPanel(_questRecord, Master());
    // Takes both a panel to open and a look that has the icon; only the first panel is shown.
    const bool opensPanel = !panels.empty() && _abilityIcon;
    UIUtil::SetDisplay(_abilityIcon, opensPanel);
    if (opensPanel)
        _abilityIcon->Initialize(panels.front());
    // Gives way to the panel's icon. In a look without that icon, a RarityBreak quest shows this
    // mark even if it opens a panel.
    UIUtil::SetDisplay(_rarityBreakIcon, !opensPanel && _questRecord->QuestType == MstQuestTypeEnum::RarityBreak);
    UIUtil::SetDisplay(_sideStoryInfo, _questRecord->QuestType == MstQuestTypeEnum::SideStory);
}

void WorldMapQuestRow::ShowRewards()
{
    const auto rewards = GetFirstClearRewards(_questRecord, Master());
    for (size_t i = 0; i < _itemModelIcons.size(); ++i)
    {
        // The icons are fixed in number: with 3 icons, 2 rewards hide the third, and of 5 rewards
        // the last two aren't shown.
        UIUtil::SetDisplay(_itemModelIcons[i], i < rewards.size());
        if (i < rewards.size())
            _itemModelIcons[i]->Initialize(CreateItemModel(rewards[i]), true);
    }
}

} // namespace App
