// What a won quest of the coast has brought: a star, memories in the Lining, rewards, and other quests.
#include "bond/BondStoryResult.hpp"
#include "coast/WorldMapDialogContent.hpp"
#include "coast/WorldMapQuestSelect.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "dialogs/NowLoading.hpp"
#include "growth/stars/RarityBreakResult.hpp"
#include "hub/map/StoryMaps.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace App
{

// Only stores the quest and its rewards; UpdateQuestClear shows them later and uses them up.
void WorldMapQuestSelect::SetClearQuest(int64_t questId, const List<Ref<ItemModel>>& rewards)
{
    _clearQuestId = questId;
    _clearRewards = rewards;
}

// Plays everything a won quest brings, one step after the other: star, ability panels, rewards,
// then a dialog for each quest it has opened. Each step that has nothing to show ends at once.
Routine WorldMapQuestSelect::UpdateQuestClear()
{
    // Taking the id out leaves 0 behind, so the same win isn't played twice. Without a record,
    // only the loading screen is taken away.
    const auto quest = Master().Get<MstQuestRecord>().Get(std::exchange(_clearQuestId, 0));
    if (!quest)
    {
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_return;
    }
    // Stays up through all the results and comes off just before the dialogs.
    UIUtil::SetDisplay(_cover, true);

    auto playable = Quests::Empty(), locked = Quests::Empty();
    const auto open = CalcQuest::CheckOpenConditionForWorldQuest(Master(), Hub()->User(), TimeUtil::ServerTime());
    // Of the quests that name this one in their open condition, only those open by now are
    // announced. They are split by whether they can already be played.
    for (const auto& next : GetQuestBySelfQuestOpenCondition(quest, Master()))
        if (std::ranges::find(open, next->Id) != open.end())
            (Hub<StoryMaps>()->IsPlayable(next->Id) ? playable : locked).push_back(next);
    // The index is checked too, as a quest can belong to this list and still have no row to scroll
    // to.
    const auto isHere = [this](const auto& next)
    { return IsSameQuestList(next, next->Id, Master()) && GetIndex(next->Id) >= 0; };
    // Scrolls to the first new playable quest of this place before any result is shown.
    if (const auto here = std::ranges::find_if(playable, isHere); here != playable.end())
        _endlessGrid->Focus(GetIndex((*here)->Id));

    co_yield RarityBreakResult(quest);
    co_yield UnlockAbilityPanel(quest);
    // UnlockAbilityPanel hides the loading screen itself when it had panels to show, so this
    // covers the other case.
    if (NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->HideAndWaitFinish();

    // Emptied while being read, so the rewards are given to the display once.
    if (const auto rewards = std::exchange(_clearRewards, {}); !rewards.empty())
        co_yield ResultItemGet::ShowGiven(rewards, ResultItemGet::DispMode::QuestClear, "");
    UIUtil::SetDisplay(_cover, false);
    co_yield ShowDialogs(MakeNewsDialogs(playable, locked));
}

// One for each quest: those that can be played, of this place first, then those that take more. Only where the player
// could go to a single other place, its dialog offers that.
std::vector<Ref<Dialog::Setting>> WorldMapQuestSelect::MakeNewsDialogs(const Quests& playable, const Quests& locked)
{
    using Type = WorldMapDialogContent::DialogContentType;
    const auto here = GetQuest(Master(), _questSetId);
    const auto isHere = [&here](const auto& quest) { return std::ranges::find(here, quest) != here.end(); };
    auto ordered = playable;
    // Holds the quests of other places, now at the end of `ordered`. With A elsewhere and B and C
    // here, the order A, B, C becomes B, C, A, and `elsewhere` has size 1. It points into
    // `ordered`, which must not change from here on.
    const auto elsewhere = std::ranges::stable_partition(ordered, isHere);

    std::vector<Ref<Dialog::Setting>> dialogs;
    for (const auto& quest : ordered)
    {
        dialogs.push_back(WorldMapDialogContent::MakeDialog(
            Message::Get(MstMessageTypeEnum::MsgAppear, {GetQuestDramaCategoryName(quest)}),
            {.Type = Type::NewQuestInfo, .OpenPlayableQuestRecord = quest}));
        // With two quests elsewhere neither dialog offers the move. The choice is only noted in
        // _toOtherPlace, and the id is captured by value because the callback runs after this
        // loop.
        if (!isHere(quest) && elsewhere.size() == 1)
            WorldMapDialogContent::OfferMove(*dialogs.back(), MstMessageTypeEnum::StayWorldMapPlace,
                {this, [this, id = quest->Id] { _toOtherPlace = TranslateSetting::Create(id); }});
    }
    // The second half of the check's result lists the conditions, which the dialog turns into its
    // text.
    for (const auto& quest : locked)
        dialogs.push_back(WorldMapDialogContent::MakeDialog(Message::Get(MstMessageTypeEnum::NextWorldQuestInfoTitle),
            {.Type = Type::NotPlayableQuestInfo,
                .PlayableConditions = Hub<StoryMaps>()->CheckQuestPlayable(quest->Id).second,
                .TargetQuestRecord = quest}));
    return dialogs;
}

// Shows the star's result for a RarityBreak quest that has a PayStarOfFate condition; for others
// it ends at once.
Routine WorldMapQuestSelect::RarityBreakResult(Ref<const MstQuestRecord> quest)
{
    if (quest->QuestType != MstQuestTypeEnum::RarityBreak)
        co_return;
    const auto star = FirstOfType(GetOpenConditionRecords(quest, Master()), MstQuestConditionTypeEnum::PayStarOfFate);
    if (!star)
        co_return;
    // Both are hidden while the result is on screen and must be shown again after it, so no early
    // exit may come in between.
    UIUtil::SetDisplay(_animation, false);
    UIUtil::SetDisplay(_overlay, false);
    // The qualifier is needed, as this method's own name hides the type.
    const auto result = Instantiate<App::RarityBreakResult>(_rarityBreakResultTemplate, _nullWindow);
    result->Initialize(star->QuestConditionValue, star->AdditionalValue);
    while (!result->IsClose())
        co_yield Frame{};
    result->GetSceneObject()->Destroy();
    UIUtil::SetDisplay(_animation, true);
    UIUtil::SetDisplay(_overlay, true);
}

Routine WorldMapQuestSelect::UnlockAbilityPanel(Ref<const MstQuestRecord> quest)
{
    const auto panels = GetOpenAbilityPanel(quest, Master());
    // The first panel's style decides whether there is anything to show and whose awakening it is;
    // each panel below still carries its own style.
    const int64_t styleId = panels.empty() ? 0 : GetStyle(panels.front(), Master());
    if (styleId <= 0)
        co_return;
    BondStoryResult::Setting setting{.Mode = BondStoryResult::PlayMode::Awakening, .StyleId = styleId};
    for (const auto& panel : panels)
    {
        const auto opened = MakeRef<ClientAbilityPanelData>();
        opened->Panel = MakeRef<AbilityPanelData>();
        opened->Panel->PanelId = panel->PanelId;
        opened->Panel->StyleId = GetStyle(panel, Master());
        opened->Panel->RarityId = panel->PlayerRarityId;
        setting.UnlockAbilityPanelList.Panels.push_back(opened);
    }
    UIUtil::SetDisplay(_overlay, false);
    const auto result = Instantiate<BondStoryResult>(_bondStoryResultTemplate, _nullWindow);
    // Copies of an Answer share one value, so what the callback writes to its copy ends the loop
    // below.
    const Answer<bool> isOver;
    result->Setup(std::move(setting), {Always, [isOver] { *isOver = true; }});
    while (!*isOver)
        co_yield Frame{};
    result->GetSceneObject()->Destroy();
    UIUtil::SetDisplay(_overlay, true);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

} // namespace App
