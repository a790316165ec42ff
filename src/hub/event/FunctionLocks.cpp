/*
 * Decides whether a function of the game is locked and what to tell the player about it. The
 * conditions listed for the function are tested one by one against the player's data, a hook or
 * the server's clock, and a single unmet one locks. The message is sought in a second pass, from a
 * fixed text or from the quest that must be cleared. Event types are first mapped to a function
 * and then go the same way.
 */
#include "hub/event/FunctionLocks.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Where the story has to come to: the layer, and its quest unless that would tell too much.
std::string TellQuest(const MstLockConditionRecord& condition)
{
    const MasterdataAccessor& master = Master();
    const auto quest = master.Get<MstQuestRecord>().Get(condition.ClearQuestId);
    // Quest, map and layer hang together in that order. With no quest or no map the text stays
    // empty, and the caller goes on to the next condition.
    const auto map = quest ? GetMapMasterRecord(quest, master).first : nullptr;
    if (!map)
        return {};
    const Text layer =
        FieldOf(master.Get<MstWorldLayerRecord>().Get(map->WorldLayerId), &MstWorldLayerRecord::LayerName);
    return condition.HideQuestName > 0
        ? Message::Get(MstMessageTypeEnum::MsgUnlockConditionWorldLayer, {layer})
        : Message::Get(MstMessageTypeEnum::MsgUnlockConditionWorldLayerAndQuest, {layer, quest->DisplayName});
}

// A fixed message wins over a built one. Other types than QuestClear have nothing but the fixed
// message to offer.
std::string TellCondition(const MstLockConditionRecord& condition)
{
    if (!condition.FixMessage.empty())
        return condition.FixMessage;
    return condition.CondType == MstLockConditionTypeEnum::QuestClear ? TellQuest(condition) : std::string();
}

} // namespace

bool FunctionLocks::IsMet(const MstLockConditionRecord& condition) const
{
    switch (condition.CondType)
    {
    case MstLockConditionTypeEnum::QuestClear: return IsQuestCleared(&User(), condition.ClearQuestId);
    case MstLockConditionTypeEnum::DestinySelected:
        // One destiny is enough, if a route has been selected for it and its world layer exists
        // with a TutorialFlag below 1.
        return std::ranges::any_of(User().Destinys,
            [](const auto& destiny)
            {
                const auto layer = GetDestinyIdToWorldLayer(Master().Get<MstWorldLayerRecord>(), destiny->DestinyId);
                return destiny->SelectRouteType != MstDestinyRouteTypeFlags{} && layer && layer->TutorialFlag < 1;
            });
    case MstLockConditionTypeEnum::GoAbilityPanelEditBySpecifyStyle:
        return HubHooks::IsEnableAbilityPanelEditBySpecifyStyle();
    // The start itself counts as met.
    case MstLockConditionTypeEnum::TargetStartTime: return condition.StartTime <= TimeUtil::ServerTime();
    // A type not handled here counts as met, so it cannot lock anything.
    default: return true;
    }
}

FunctionLocks::FunctionLock FunctionLocks::IsFunctionLock(MstLockFunctionEnum function) const
{
    const auto conditions = GetConditionRecords(Master(), function);
    FunctionLock lock;
    if (conditions.empty())
        return lock;
    std::ranges::copy_if(
        conditions, std::back_inserter(lock.Unmet), [this](const auto& condition) { return !IsMet(*condition); });
    // Has to be set before the loop, which looks for a message only when locked.
    lock.IsLocked = !lock.Unmet.empty();
    for (const auto& condition : conditions) // also the met ones: the first that has something to say speaks
        if (lock.IsLocked && lock.Message.empty())
            lock.Message = TellCondition(*condition);
    return lock;
}

FunctionLocks::FunctionLock FunctionLocks::IsFunctionLock(MstEventTypeEnum eventType) const
{
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return IsFunctionLock(MstLockFunctionEnum::PlayRescueEvent);
    case MstEventTypeEnum::Escape: return IsFunctionLock(MstLockFunctionEnum::PlayEscapeEvent);
    case MstEventTypeEnum::SeasonChallenge: return IsFunctionLock(MstLockFunctionEnum::PlaySeasonChallengeEvent);
    // Events without a function of their own share the general one. The argument's enum type picks
    // the other overload, so this does not call itself.
    default: return IsFunctionLock(MstLockFunctionEnum::PlayEvent);
    }
}

} // namespace App
