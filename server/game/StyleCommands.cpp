/*
 * Lets players raise their styles: points on ability panels, stars paid whole or in parts, and the
 * steps of trial plays. Putting in points takes the longest path: the board is worked out as it
 * was, the wished rows are recorded, the board is worked out again, and MayRise judges the
 * difference. The other handlers settle their conditions first and then record a copied or new
 * row. What the user holds is read from the command, so a row that was recorded earlier in a
 * request is seen by the later steps.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/protocol/growth.hpp"
#include "records/protocol/story.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Stories.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// The list is new but its rows are the user's own, so whoever wants to alter one must copy it
// first, as ResetPoint does.
List<Ref<AbilityPanelData>> PanelsOf(const UserData& user, int64_t styleId)
{
    auto panels = List<Ref<AbilityPanelData>>::Empty();
    std::ranges::copy_if(user.AbilityPanels, std::back_inserter(panels),
        [styleId](const auto& panel) { return panel->StyleId == styleId; });
    return panels;
}

// What was never raised and is to rise now, too: it has the levels that are free.
List<Ref<AbilityPanelData>> WithBlanks(List<Ref<AbilityPanelData>> panels, const List<Ref<AbilityPanelData>>& wishes)
{
    for (const auto& wish : wishes)
    {
        // This reads through wish, so the test below asks for wish before it uses it. A panel
        // wished for twice gets one blank, because the second time the first blank is found.
        const auto isSame = [&wish](const auto& panel)
        { return panel->RarityId == wish->RarityId && panel->PanelId == wish->PanelId; };
        if (wish && std::ranges::none_of(panels, isSame))
            panels.push_back(MakeRef<AbilityPanelData>(
                AbilityPanelData{.StyleId = wish->StyleId, .RarityId = wish->RarityId, .PanelId = wish->PanelId}));
    }
    return panels;
}

// Whether every panel could come from its old level to its new one, each with the others as they are afterwards: what
// opens a panel may be bought together with it.
bool MayRise(const MasterdataAccessor& master, const CalcAbilityPanelCondition::Setting& before,
    const CalcAbilityPanelCondition::Setting& after)
{
    // The index is used for both settings, so they must list the same panels in the same order.
    // WithBlanks is applied on both sides so that panels never raised before are in each.
    for (size_t i = 0; i < after.PanelSettings.size(); ++i)
    {
        // One panel goes back to its old level, with the points there were before, while the
        // others keep their new levels. If A rises from 0 to 3 and thereby opens B, then B is
        // tested with A at 3, and both can come in one request.
        auto step = after;
        step.RemainPoint = before.RemainPoint;
        step.PanelSettings[i].CurrentPanelLv = before.PanelSettings[i].CurrentPanelLv;
        for (const auto& [panel, reason] : CalcAbilityPanelCondition::CalcPanelsCondition(master, step))
            if (reason != CalcAbilityPanelCondition::EnumPanelNgReason::None)
                return false;
    }
    return true;
}

// Whoever goes along in a town that is open can have patches before they join.
bool LendCoat(Command& command, const MstPlayerStyleRecord& style)
{
    // Only styles in the party table whose town the user has opened can be lent. False leaves
    // everything as it was.
    if (!FindBy(command.Master().Get<MstPartyEditRecord>(), &MstPartyEditRecord::StyleId, style.Id)
        || !GetWorldLayerData(&command.User(), style.AddNpcWorldLayer))
        return false;
    const auto quest = command.Master().Get<MstQuestRecord>().Get(
        FieldOf(command.User().PlayingQuestData, &PlayingQuestData::QuestId));
    const auto map = GetMapMasterRecord(quest, command.Master()).first;
    // By night they know more, but only where they can have been met.
    const bool canHaveMet = FieldOf(map, &MstMapRecord::WorldLayerId) >= style.AddNpcWorldLayer;
    // The guest takes the difficulty of the quest being played if its map lies in the style's town
    // or a later one. For a style that joins in layer 3, a map in layer 2 gives Origin.
    command.Change(&UserData::PlayerStyles,
        CreateGuestData(*command.Account->UserData, command.Master(), style,
            canHaveMet ? quest->QuestDifficultyType : MstQuestDifficultyEnum::Origin));
    command.Change(&UserData::Charas, GetCharaData(&command.User(), style.CharaId));
    return true;
}

void UsePoint(
    Command& command, const ProtocolAbilityPanelUsePointRequest& request, ProtocolAbilityPanelUsePointResponse&)
{
    const auto& wishes = request.UsePointAbilityPanelList;
    // The first wish names the style for the whole request; a wish for any other is refused in the
    // loop.
    const int64_t styleId = wishes.empty() || !wishes.front() ? 0 : wishes.front()->StyleId;
    const auto style = command.Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // LendCoat is reached only when the style isn't held, so guest data never replaces the
    // player's own row.
    if (!style || !(GetStyleData(&command.User(), styleId) || LendCoat(command, *style)))
        return command.Refuse("no such coat");
    if (wishes.size() > command.Master().Get<MstAbilityPanelSetRecord>().GetSet(style->AbilityPanelSetId).size())
        return command.Refuse("more patches than the coat has");

    const PointTable points(command.Master().Get<MstAbilityPanelPointRecord>());
    // Used for the board before and after. The table of points is built once outside it and serves
    // both.
    const auto board = [&](const List<Ref<AbilityPanelData>>& panels)
    {
        return CalcAbilityPanelCondition::CreateSetting(
            command.Master(), command.User(), *style, panels, GetReadDramaSceneIds(&command.User()), points);
    };
    // This has to be taken before the loop, which records the wishes; afterwards the old levels
    // could no longer be read from the user's data.
    const auto before = board(WithBlanks(PanelsOf(command.User(), styleId), wishes));
    int64_t spent = 0;
    for (const auto& wish : wishes)
    {
        const auto isSame = [&wish](const auto& panel)
        { return panel.PanelId == wish->PanelId && panel.RarityId == wish->RarityId; };
        if (!wish || wish->StyleId != styleId || std::ranges::none_of(before.PanelSettings, isSame))
            return command.Refuse("no such patch");
        // Read again for each wish, so a panel named twice is measured against its latest row:
        // from 3 to 5 and then to 6 spends 2 and 1, not 2 and 3.
        const auto panels = PanelsOf(command.User(), styleId);
        const auto held = std::ranges::find_if(panels, [&isSame](const auto& panel) { return isSame(*panel); });
        const int64_t usedPoint = held == panels.end() ? 0 : (*held)->UsedPoint;
        // UsedPoint is the new total, not what is added. With 10 points remaining and 7 spent by
        // earlier wishes, a wish for 4 more is refused. Lowering a panel is left to ResetPoint.
        if (wish->UsedPoint < usedPoint || wish->UsedPoint - usedPoint > before.RemainPoint - spent)
            return command.Refuse("fewer points than before, or more than there are");
        const int64_t more = wish->UsedPoint - usedPoint;
        spent += more;
        if (more)
            command.Change(&UserData::AbilityPanels, wish);
    }
    // The verdict can come only now, since the second board is made from the rows just recorded.
    // Missions are counted after it, so a refused request adds nothing to them.
    if (!MayRise(command.Master(), before, board(WithBlanks(PanelsOf(command.User(), styleId), wishes))))
        return command.Refuse("a patch isn't open");
    CountMissions(command, MstMissionActionTypeEnum::UsePanelPt, spent);
}

// Everything that was put into a style's board comes back.
void ResetPoint(
    Command& command, const ProtocolAbilityPanelResetPointRequest& request, ProtocolAbilityPanelResetPointResponse&)
{
    bool isChanged = false;
    for (const auto& panel : PanelsOf(command.User(), request.ResetStyleId))
        if (panel->UsedPoint)
        {
            // The row stays with 0 points instead of being removed. Panels already at 0 are
            // skipped, and if all are, the request is refused.
            const auto blank = MakeRef<AbilityPanelData>(*panel);
            blank->UsedPoint = 0;
            command.Change(&UserData::AbilityPanels, blank);
            isChanged = true;
        }
    if (!isChanged)
        command.Refuse("there is nothing to take back");
}

// Pays for the next star; its quest can be played from then on.
void PayStar(Command& command, const ProtocolUseStarOfFateForRarityBreakRequest& request,
    ProtocolUseStarOfFateForRarityBreakResponse&)
{
    const auto held = GetStyleData(&command.User(), request.StyleId);
    // The request must name exactly the star after the last one paid. If 3 is paid, only 4 will
    // do, and the same request sent again is refused because 5 is next by then.
    const int64_t next = GetUseStarOfFateStepRarityId(held, command.Master()) + 1;
    const ItemModel price{.ItemType = MstItemTypeEnum::StarOfFate,
        .ItemId = request.StyleId,
        .ItemCount = GetNeedStarOfFate(held, command.Master(), next)};
    // Stars of fate belong to one style, whose id is the item's. A price below 1 is refused rather
    // than taken as free, and Take stands last so that nothing is spent on a request that fails.
    if (!IsPlayable(held) || IsPayMaxStarOfFate(held, command.Master()) || request.RarityId != next
        || price.ItemCount < 1 || !Take(command, price))
        return command.Refuse("not that star, or it can't be paid");
    const auto style = MakeRef<PlayerStyleData>(*held);
    ++style->UseStarOfFateCnt;
    command.Change(&UserData::PlayerStyles, style);
}

// The stars that the parts stand for are spent with the last of them, when the whole star is paid.
void PayPart(Command& command, const ProtocolPartRarityBreakRequest& request, ProtocolPartRarityBreakResponse&)
{
    const CalcPlayerStyle::Setting setting(command.Master(), command.User(), command.Now());
    // The rule returns whether parts can be paid and how many. The counter below rises by that
    // whole number at once, not by one for each request.
    const auto [isPossible, count] =
        CalcPlayerStyle::GetPartRarityBreakableCnt(command.Master(), setting, request.StyleId);
    if (!isPossible)
        return command.Refuse("no part of a star can be paid");
    const auto style = MakeRef<PlayerStyleData>(*GetStyleData(&command.User(), request.StyleId));
    style->PartRarityBreakCnt += count;
    command.Change(&UserData::PlayerStyles, style);
}

void ReadTrialPlay(
    Command& command, const ProtocolReadTrialPlayResultRequest& request, ProtocolReadTrialPlayResultResponse& response)
{
    const auto trial = command.Master().Get<MstTrialPlaySetRecord>().Get(request.TrialPlayId);
    const auto step = command.Master().Get<MstTrialPlayRecord>().Find(
        [&](const auto& row) { return row.Id == request.TrialPlayId && row.Step == request.TrialPlayStep; });
    const auto held = GetTrialPlayData(&command.User(), request.TrialPlayId);
    // The trial's last moment still counts. Steps go strictly in order: without a row the held
    // step is 0, so only step 1 fits, and after step 2 only step 3.
    if (!trial || !step || command.Now() < trial->Start || command.Now() > trial->End
        || step->Step != (held ? held->TrialPlayStep : 0) + 1)
        return command.Refuse("not the trial's next step");
    // Recording the step is what keeps its reward from being given twice, as the next request has
    // to name the step after it.
    command.Change(&UserData::TrialPlayDatas,
        MakeRef<TrialPlayData>(
            TrialPlayData{.TrialPlayId = trial->Id, .TrialPlayStep = step->Step, .UpdateTime = command.Now()}));
    KeepAsRead(command, step->DramaSceneId);
    Gifts gifts;
    // A step without a reward is no failure: it is recorded all the same, and the answer carries
    // an empty list.
    if (step->RewardId > 0 && !GiveReward(command, step->RewardId, gifts))
        return command.Refuse("the reward can't be given");
    response.GetItemList = gifts;
}

} // namespace

void AddStyleCommands(GameServer& game) { game.ForPlayers(UsePoint, ResetPoint, PayStar, PayPart, ReadTrialPlay); }

} // namespace Server
