/*
 * Fills the top screen of an escape event and opens the windows over it. Initialize stores the
 * event record that the other methods read, so it has to come first. A tap on a cave, its detail
 * or the footer hands a routine to Do; the quest detail and the buff window then wait frame by
 * frame until one of their callbacks sets an Answer. GetLock gives an empty text for an open cave,
 * and that one test serves the list, the tap and the arrows of the detail.
 */
#include "escape/top/EscapeCanvas.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/events/EscapeFeatherBonus.hpp"
#include "kit/events/EscapeSpiritBuff.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/mission.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeCanvas)

void EscapeCanvas::Bind(SceneFields& fields)
{
    EventTopCanvas::Bind(fields);
    fields.Bind(NAMED(_crystalNumText, _badgeMission, _commonBanner, _escapeQuestListItem, _questDetail));
}

void EscapeCanvas::WhenCreated()
{
    EventTopCanvas::WhenCreated();
    _commonBanner->OnTapBanner = {this, [this](const auto&)
        {
            if (IsIdle())
                OnCallbackBanner();
        }};
    for (const auto& item : _escapeQuestListItem)
    {
        item->OnTap = {this, &EscapeCanvas::OnTapQuestItem};
        // No lock is asked for here, so the feathers of a closed cave can be looked at too.
        item->OnTapDetail = {
            this, [this](Layer layer) { Do({this, [this, layer] { return ShowFeatherDetail(layer); }}); }};
    }
}

// ---- what is shown

void EscapeCanvas::Initialize(Ref<const MstEscapeRecord> escapeRecord)
{
    // Stored before the calls below, which read the member; the argument is empty once it has been
    // moved from.
    _escapeRecord = std::move(escapeRecord);
    const MstEscapeRecord& event = *_escapeRecord;
    ShowEvent({.Type = MstEventTypeEnum::Escape,
        .Id = event.Id,
        .Title = event.Title,
        .Start = event.Start,
        .End = event.End,
        .Background = "2D/Event/Escape/BG/Prefab/" + event.Background,
        .HelpWebUrl = event.HelpWebUrl});
    UIUtil::SetText(_crystalNumText, StringExtensions::WithComma(Hub<EscapeEvents>()->GetEscapeEventItemNum(event.Id)));
    UIUtil::SetDisplay(_badgeMission,
        std::ranges::any_of(Hub()->User().EscapeMissions,
            [](const auto& mission) { return mission->State == MissionState::BEFORE_REWARD; }));
    ShowCaves();
    ShowBanner();
}

Ref<const MstEscapeDungeonSetRecord> EscapeCanvas::GetCave(Layer layer) const
{
    return GetEscapeDungeon(_escapeRecord, Master(), layer);
}

void EscapeCanvas::ShowCaves()
{
    for (size_t i = 0; i < _escapeQuestListItem.size(); ++i)
    {
        // Slots count from 0 and layers from 1, so slot 0 shows Layer(1). A layer without a cave
        // hides its slot.
        const auto cave = GetCave(Layer(i + 1));
        UIUtil::SetDisplay(_escapeQuestListItem[i], bool(cave));
        if (cave)
            _escapeQuestListItem[i]->Initialize(cave, GetLock(*cave));
    }
}

// Each cave waits for the one above it, and some for a quest.
std::string EscapeCanvas::GetLock(const MstEscapeDungeonSetRecord& cave) const
{
    using enum MstMessageTypeEnum;
    const std::string quest = Hub<EventWindows>()->IsEventLayerEntryLock(cave.EntryCondition).Message;
    // The cave above is the one whose level is smaller by one. If there is none, or it has been
    // cleared, only the quest can still hold this one back.
    const auto above = GetCave(Layer(int(cave.Level) - 1));
    if (!above || Hub<EscapeEvents>()->IsClearedEscapeDungeon(_escapeRecord->Id, above->DungeonId))
        return quest;
    // This names the cave above, not the locked one: the middle for the deep one, the surface
    // otherwise. If a quest is missing too, one message tells both conditions.
    const std::string name = Message::Get(cave.Level == Layer::DeepLayer ? EscapeMiddle : EscapeSurface);
    return quest.empty() ? Message::Get(ClearConditionEscape, {name})
                         : Message::Get(ClearConditionEscapeTwo, {name, quest});
}

void EscapeCanvas::ShowBanner()
{
    const Time now = TimeUtil::ServerTime();
    const auto place = Master().Get<MstWorldMapEventPlaceRecord>().Get(_escapeRecord->WorldMapEventPlaceId);
    // Both ends belong to the opening time, and it is measured by the server's clock, so the
    // device's own setting does not matter.
    const bool isOpen = place && place->Id > 0 && place->Start <= now && now <= place->End;
    UIUtil::SetDisplay(_commonBanner, isOpen);
    if (isOpen)
        _commonBanner->Initialize(place);
}

void EscapeCanvas::ShowFooter()
{
    constexpr int64_t TicksPerMillisecond = TicksPerSecond / 1000;
    const auto own = Hub<EscapeEvents>()->GetEscapeInfo(_escapeRecord->Id);
    EventCmnFooter::Setting footer = MakeFooter();
    // A ranking of 0 is taken as none given, and the hub's own place and best time stand in.
    if (footer.RankingNum == 0)
    {
        footer.RankingNum = FieldOf(own, &EscapeInfo::Ranking);
        footer.Point = FieldOf(own, &EscapeInfo::BestTimeIsMillisecond);
    }
    // The points of this event are a best time in milliseconds, turned into ticks here. It comes
    // after the fallback, so that the time follows whichever points were chosen.
    footer.Time = Span{footer.Point * TicksPerMillisecond};
    footer.OnClickPartyCallback = {this, [this](bool) { Do({this, &EscapeCanvas::ShowPartyEdit}); }};
    footer.OnClickEventBuffCallback = Opens({this, &EscapeCanvas::ShowSpiritBuffInfo});
    footer.OnChangeParty = {this, [this] { _questDetail->ClearCurrentPartyNo(); }};
    _eventCmnFooter->UpdateCurrentParty();
    _eventCmnFooter->Setup(std::move(footer));
}

// ---- the caves

void EscapeCanvas::OnTapQuestItem(Layer layer)
{
    // Tested before the lock, so a tap while something else is going on does not bring up the
    // lock's message either.
    if (!IsIdle())
        return;
    // The cave can be read without a test because ShowCaves hides the slots that have none.
    if (const std::string lock = GetLock(*GetCave(layer)); !lock.empty())
        return SimpleInformation::Tell(lock);
    Do({this, [this, layer] { return ShowQuestDetail(layer); }});
}

Routine EscapeCanvas::ShowQuestDetail(Layer layer)
{
    // Copies of an Answer share one value: what a callback writes into its copy is seen by the
    // loop below, even after the arrows have set up another cave.
    const Answer<Layer> entered;
    const Answer<bool> isBack;
    SetUpQuestDetail(layer, entered, isBack);
    while (*entered == Layer::None && !*isBack)
        co_yield Frame{};
    // Back wins if both were set within one frame. The cave entered may be another than the one
    // first tapped, so its id is looked up from the answer.
    if (*isBack)
        ShowFooter(); // with the party that was chosen there
    else
        OnEnterQuest(GetCave(*entered)->DungeonId);
}

void EscapeCanvas::SetUpQuestDetail(Layer layer, Answer<Layer> entered, Answer<bool> isBack)
{
    const auto cave = GetCave(layer);
    // An arrow that leads to no other open cave gets an empty callback. Otherwise it fills the
    // same window anew for the neighbour and passes both answers on, so the routine that waits for
    // them need not start again.
    const auto turn = [&](int way) -> Callback<void()>
    {
        const Layer next = GetNeighbour(layer, way);
        if (next == layer)
            return {};
        return {this, [this, next, entered, isBack] { SetUpQuestDetail(next, entered, isBack); }};
    };
    _questDetail->Initialize({.HeaderName = Message::Get(MstMessageTypeEnum::EscapeEvent),
        .EventInfo = {.EventType = MstEventTypeEnum::Escape,
            .EscapeRecord = _escapeRecord,
            .EscapeDungeonSetRecord = cave},
        .AchievedFirstClear = Hub<EscapeEvents>()->IsClearedEscapeDungeon(_escapeRecord->Id, cave->DungeonId),
        .OnTapBack = {Always, [isBack] { *isBack = true; }},
        .OnTapLeft = turn(-1),
        .OnTapRight = turn(1),
        .OnTapToQuest = {Always, [entered, layer] { *entered = layer; }},
        .Root = _root});
}

EscapeCanvas::Layer EscapeCanvas::GetNeighbour(Layer layer, int way) const
{
    const int count = int(_escapeQuestListItem.size());
    for (int i = 1; i < count; ++i)
    {
        // Walks round the list in either direction and skips caves that are missing or locked.
        // With three slots, left from layer 1 gives (0 + 2) % 3 + 1 = 3, then (0 + 4) % 3 + 1 = 2.
        // Adding count keeps the sum from going below 0, where the remainder would be negative.
        // The loop ends before it comes back to the start, which is returned if nothing else is
        // open.
        const Layer next = Layer((int(layer) - 1 + i * (count + way)) % count + 1);
        if (const auto cave = GetCave(next); cave && GetLock(*cave).empty())
            return next;
    }
    return layer;
}

// ---- windows over them

Routine EscapeCanvas::ShowFeatherDetail(Layer layer)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "events/EscapeFeatherBonusDialogContent");
    dialog->EnableHeader = false;
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<EscapeFeatherBonusDialogContent>(
        EscapeFeatherBonusDialogContent::Setting{_escapeRecord, GetCave(layer)});
    return DialogManager::OpenModal(dialog);
}

Routine EscapeCanvas::ShowPartyEdit()
{
    co_yield PartyEdit::Show({.QuestInfo = MakeRef<PartyEditQuestInfo>(PartyEditQuestInfo{
                                  .EventType = MstEventTypeEnum::Escape, .EscapeRecord = _escapeRecord})},
        _root);
    // The party may have been changed in the editor, so the footer is built again.
    ShowFooter();
}

Routine EscapeCanvas::ShowSpiritBuffInfo()
{
    const Handle<EscapeComInfoSpiritBuff> window =
        Instantiate<EscapeComInfoSpiritBuff>(Template::Find("events/EscapeComInfoSpiritBuff"), _infoRoot);
    const Answer<bool> isClosed;
    window->Initialize(_escapeRecord->Id, PartyStore::GetCurrentPartyNo(), {Always, [isClosed] { *isClosed = true; }});
    while (!*isClosed)
        co_yield Frame{};
    // The window's callback only sets the answer, and the window is destroyed here, so that it
    // does not vanish inside its own call.
    window->GetSceneObject()->Destroy();
}

} // namespace App
