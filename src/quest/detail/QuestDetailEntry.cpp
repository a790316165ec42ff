/*
 * Decides whether the party may set out, and leaves the start itself to the callbacks of whoever
 * opened the panel. Both ways in, the quest button and the skip ticket, first run CheckEntry,
 * which stops at the first obstacle and offers a way to mend it. Only the quest button goes on to
 * CheckCautions, whose questions the player may answer with yes and go. A failed entry check ends
 * the tap even if the obstacle has just been mended, so the player taps again and everything is
 * checked anew.
 */
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "crew/CrewHooks.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ItemCountCautionDialogContent.hpp"
#include "gear/MakeRoom.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "quest/detail/SkipTicketDialogContent.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/quest.hpp"
#include "shop/ShopManager.hpp"

#include <algorithm>

namespace App
{

Routine QuestDetail::TapToQuest()
{
    // The check is switched on right before it is used. When it reports true the tap ends here,
    // before any other question is asked.
    AppTimeUtil::EnableCheckRelogin = true;
    if (AppTimeUtil::CheckReloginDialog())
        co_return;
    // The order matters: cautions are asked only once nothing stands in the way, so nobody
    // confirms a risk and is then turned back for lack of stamina.
    if (!co_await CheckEntry() || !co_await CheckCautions())
        co_return;
    // Closed first, so that the callback already finds the panel inactive.
    Close();
    _setting.OnTapToQuest();
}

Routine QuestDetail::TapSkipTicket()
{
    if (!co_await CheckEntry())
        co_return;
    // Fewer than one ticket means that nothing is to be skipped, and the tap ends without a word.
    const int64_t tickets = co_await SkipTicketDialogContent::Ask(_setting.QuestRecord->UseStamina);
    if (tickets < 1)
        co_return;
    // Here the check comes last, after the ticket dialog, which may have stood open for a while.
    // Unlike TapToQuest, this leaves the panel open.
    AppTimeUtil::EnableCheckRelogin = true;
    if (!AppTimeUtil::CheckReloginDialog())
        _setting.OnSkipQuest(tickets);
}

// ---- what keeps the crew here; one thing at a time, with a way to mend it

Reply<bool> QuestDetail::CheckEntry()
{
    if (!IsEvent() && !Hub<StoryMaps>()->IsPlayable(_setting.QuestRecord->Id)) // it may have ended since it was opened
    {
        co_yield TellNotPlayable();
        co_return false;
    }
    // Saved before the other checks, so the chosen party is kept even when one of them turns the
    // player back.
    _questDetailParty->SaveCurrentPartyNo();
    const auto party = _questDetailParty->GetParty();
    if (!party)
        co_return false;
    // The price comes from the goal, which covers quests and events alike, and is held against the
    // stamina of the same kind. A price of 20 with 15 left lacks 5, which the recovery dialog is
    // told; with 20 or more the result is zero or less and passes.
    const int64_t lacking = _goal.UseStamina - GetCurrentStamina(GetStaminaType());
    if (lacking > 0)
    {
        co_yield ShopManager::ShowApRecoverDialog(GetStaminaType(), {}, lacking);
        co_return false;
    }
    const UserData& user = Hub()->User();
    const auto [hasRoom, full] = StockDef::IsEntrable(Master(), Hub()->GetUserLv(), int32_t(user.Weapons.size()),
        int32_t(user.Spirits.size()), int32_t(user.Accessorys.size()));
    // The second test guards front(): if there is no room but no kind is named, the entry goes on.
    // When several kinds are full only the first is offered, and the next tap finds the next one.
    if (!hasRoom && !full.empty())
    {
        co_yield AskToMakeRoom(full.front());
        co_return false;
    }
    // Such a party can't be changed, so asking to edit it would lead nowhere. Stamina and stock
    // above count for it all the same.
    if (IsPartyOnItsWay())
        co_return true;
    // Units without a style are passed over, as there is nothing to ask IsPartyEditable about.
    const auto isAway = [](const Ref<ClientPartyUnitData>& unit)
    { return unit->Style && !IsPartyEditable(unit->Style); };
    if (std::ranges::any_of(party->ValidUnits(), isAway))
    {
        co_yield AskToEdit();
        co_return false;
    }
    using enum MstPartyUnitPositionEnum;
    // One filled main place is enough. A party with nobody but the extra member may go only to a
    // season challenge.
    const bool isThere =
        std::ranges::any_of(std::array{Main1, Main2, Main3, Main4}, [&](auto place) { return party->GetUnit(place); });
    if (!isThere && !(IsEvent(MstEventTypeEnum::SeasonChallenge) && party->GetUnit(Extra)))
    {
        co_yield DialogManager::OpenNotice(
            Message::Get(MstMessageTypeEnum::TitleError), Message::Get(MstMessageTypeEnum::MsgPartyEmpty));
        co_return false;
    }
    co_return true;
}

Routine QuestDetail::TellNotPlayable()
{
    using enum MstMessageTypeEnum;
    const MstQuestRecord& quest = *_setting.QuestRecord;
    // These stand for every result that the switch doesn't single out.
    auto title = NotPlayable, text = MsgNotPlayableQuest;
    switch (Hub<StoryMaps>()->CheckQuestPlayable(quest.Id).first)
    {
    case QuestEntry::CheckResult::WorldLayerLastDungeonError:
        title = DungeonNotPlayableTemporary;
        // The title changes for each difficulty, the text only for those other than Origin.
        if (quest.QuestDifficultyType != MstQuestDifficultyEnum::Origin)
            text = LastDungeonConditionForAnother;
        break;
    case QuestEntry::CheckResult::PlayCntLimit:
        title = quest.QuestType == MstQuestTypeEnum::Sin ? OverPlayableCountTitle : NotPlayable;
        text = quest.QuestType == MstQuestTypeEnum::Sin ? SinDungeonNotPlayableInfo : MsgPlayableCountOver;
        break;
    default: break;
    }
    return DialogManager::OpenNotice(Message::Get(title), Message::Get(text));
}

Routine QuestDetail::AskToMakeRoom(MstItemTypeEnum full)
{
    if (co_await DialogManager::Ask(ItemCountCautionDialogContent::Make(full)) != Dialog::ButtonType::Yes)
        co_return;

    co_yield ShowDismantling({.Root = _setting.Root, .CanvasRoot = GetSceneObject()}, full);
    _questDetailParty->ReInitialize(); // somebody may carry less than before
    ShowWay();
}

Routine QuestDetail::AskToEdit()
{
    // Yes leads to the party editor and no further: CheckEntry returns false after it either way.
    const auto dialog = MakeRef<Dialog::Setting>("", "quest/ConditionCheckCautionContent");
    dialog->InitializeContent<ConditionCheckCautionContent>(
        ConditionCheckCautionContent::Setting{.CautionType = ConditionCheckCautionContent::Type::Style});
    dialog->SetYesNo(MstMessageTypeEnum::MsgPartyEdit, MstMessageTypeEnum::Cancel);
    if (co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes)
        co_yield EditParty();
}

// ---- what the player should know, and may go all the same

bool QuestDetail::EndsTown() const
{
    // Reads both records without a check, so it may be called only for a place of the story map.
    // IsLastDungeon sees to that, and AskLastDungeon runs only after it has said yes.
    const MstQuestRecord& quest = *_setting.QuestRecord;
    return _setting.PlaceRecord->PlaceType == MstMapPlaceTypeEnum::Goal
        && quest.QuestDifficultyType == MstQuestDifficultyEnum::Origin && !Hub<QuestEntry>()->IsAchieveQuest(quest.Id)
        && _worldLayer && _worldLayer->TutorialFlag == 0;
}

bool QuestDetail::IsLastDungeon() const
{
    // Outside the story map the pointer stays null, which ends the test before EndsTown can touch
    // the place. A KeyChara quest that can be played just once counts as well.
    const MstQuestRecord* quest = IsMain() ? _setting.QuestRecord.get() : nullptr;
    return quest && (EndsTown() || (quest->QuestType == MstQuestTypeEnum::KeyChara && quest->PlayableNum == 1));
}

Reply<bool> QuestDetail::AskLastDungeon()
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    // The header is enabled only when the town ends; a KeyChara quest gets the same message
    // without it.
    dialog->EnableHeader = EndsTown();
    dialog->Title = Message::Get(MstMessageTypeEnum::LastDungeonCautionTitle);
    dialog->Message = Message::Get(MstMessageTypeEnum::LastDungeonCautionMessage);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    co_return co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes;
}

bool QuestDetail::IsPartyOnItsWay() const
{
    return IsEvent(MstEventTypeEnum::Rescue) && Hub<RescueEvents>()->IsRescuePartyFixed();
}

Reply<bool> QuestDetail::AskSeasonChallenge()
{
    using enum MstMessageTypeEnum;
    const std::string title = Message::Get(TitleCaution);
    if (!co_await DialogManager::OpenQuestion(title, Message::Get(MsgSeasonChallengeBattleStartCaution)))
        co_return false;
    const auto& battle = _setting.EventInfo.SeasonChallengeBattleSetting;
    if (!battle)
        co_return true;
    const auto day = battle->DayOfWeekTypeId;
    // The second question is spared when both party numbers for that day are the same.
    co_return SeasonChallenges::SeasonChallengePartyNo(day) == SeasonChallenges::GetCurrentSeasonChallengePartyNo(day)
        || co_await DialogManager::OpenQuestion(title, Message::Get(MsgSeasonChallengePartyDayOfWeekCaution));
}

Reply<bool> QuestDetail::CheckCautions()
{
    using Caution = ConditionCheckCautionContent;
    // Neither of these gets a caution, not even about might.
    if (IsPartyOnItsWay() || IsEvent(MstEventTypeEnum::WallDefense))
        co_return true;
    if (IsEvent(MstEventTypeEnum::SeasonChallenge))
        co_return co_await AskSeasonChallenge();
    if (IsLastDungeon() && !co_await AskLastDungeon())
        co_return false;

    // The 1 means that there is nothing to warn of: no guest, or not the story map. So only a
    // guest with no points used brings up the question.
    const auto panels =
        IsMain() && _guestUnitData ? Hub<AbilityPanels>()->GetAbilityPanelUsedPoint(_guestUnitData->Style->StyleId) : 1;
    if (panels < 1 && !co_await AskCaution({.CautionType = Caution::Type::AbilityPanelGuest}))
        co_return false;

    const auto party = _questDetailParty->GetParty();
    const auto mightSetting = CreateQuestInfo().CreateMightSetting();
    const int64_t might =
        ClientParties::GetClientPartyMight(party, mightSetting ? &*mightSetting : nullptr, false).Might;
    // Equal might is enough: with 5000 recommended, 5000 goes without a question and 4999 asks.
    co_return might >= _goal.RecommendMight
        || co_await AskCaution(
            {.RecommendMight = _goal.RecommendMight, .CurrentMight = might, .IsFixedParty = bool(CreateFixedParty())});
}

Reply<bool> QuestDetail::AskCaution(ConditionCheckCautionContent::Setting caution)
{
    // The callbacks hold copies, yet what they write is read below, so an Answer has to share its
    // value between copies.
    const Answer<bool> wantsEdit, wantsPanels;
    caution.OnTapPartyEdit = {Always, [wantsEdit] { *wantsEdit = true; }};
    caution.OnTapAbilityPanel = {Always, [wantsPanels] { *wantsPanels = true; }};
    const auto dialog = MakeRef<Dialog::Setting>("", "quest/ConditionCheckCautionContent");
    dialog->InitializeContent<ConditionCheckCautionContent>(std::move(caution));
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    const bool isGoing = co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes;
    // The other window opens only after the dialog has been answered. If both were wanted, the
    // party editor wins.
    if (*wantsEdit)
        co_yield EditParty();
    else if (*wantsPanels)
        co_yield CrewHooks::ShowAbilityPanels(_guestUnitData->Style->StyleId);
    // Only Yes lets the party go, whichever window was opened in between.
    co_return isGoing;
}

} // namespace App
