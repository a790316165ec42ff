/*
 * Keeps the state of the running wall defence event and answers questions about its foes, damage,
 * rewards and waves. OnStart chooses the event record, hooks up the update and the return from the
 * background, and starts the sequence last. The sequence then fills the news lists and reads them
 * back for its cut-ins. The foe queries walk the shared WallDefenseTargetDatas, while the wave
 * queries look up the schedule by event and wave id.
 */
#include "wall/WallDefenseSystem.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/user/ItemSubParams.hpp"
#include "engine/Platform.hpp"
#include "hub/party/TeamName.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"
#include "wall/WallDefenseSequence.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WallDefenseSystem)

void WallDefenseSystem::Bind(SceneFields& fields) { fields.Bind(NAMED(_wallDefenseSequence)); }

void WallDefenseSystem::OnStart()
{
    _wdRecord = GetValidRecord(Master().Get<MstWdRecord>());
    // With no valid event the stored ids go back to 0, so no earlier announcement is remembered.
    if (!_wdRecord)
    {
        AppPrefs::SetWdRecordId(0);
        AppPrefs::SetWdWaveId(0);
    }
    OnUpdate.Add({this, &WallDefenseSystem::Update});
    Background::OnChange.Add({this, [this](bool isBehind)
        {
            // Only the return to the foreground asks for fresh info; going behind does nothing.
            if (!isBehind && _wallDefenseSequence)
                _wallDefenseSequence->RequestGetInfo();
        }});
    // Comes last, so that the event record is already chosen when the sequence starts to read it.
    if (_wallDefenseSequence)
        _wallDefenseSequence->Initialize();
}

void WallDefenseSystem::Update()
{
    if (!_wdRecord)
        return;
    // A timer may end just below 0: 0.01 less a frame of 0.016 leaves -0.006, and from then on it
    // is left alone.
    for (float* timer : {&_reloadSingleTimer, &_reloadWholeTimer})
        if (*timer > 0)
            *timer -= Time->DeltaTime;
}

Ref<WalldefenseInfo> WallDefenseSystem::GetInfo() const
{
    return Hub<WallDefenses>()->GetWalldefenseInfo(GetEventId());
}

int64_t WallDefenseSystem::GetSpecialItemCount() const
{
    return FieldOf(GetInfo(), &WalldefenseInfo::MercuryCannonballCount);
}

void WallDefenseSystem::SetDisplayOverlayCanvas(bool isActive)
{
    if (_wallDefenseSequence)
        _wallDefenseSequence->SetDisplayOverlayCanvas(isActive);
}

Routine WallDefenseSystem::LoadOffsetData()
{
    // The exchange lets only the first call load the table; later calls return at once.
    if (std::exchange(_hasOffsets, true))
        co_return;
    co_yield _offsets.Load();
    _offsets.Unload();
}

float WallDefenseSystem::GetOffset(int64_t styleId) const { return _offsets.GetTable().GetByStyleId(styleId).Pos.Y; }

std::string WallDefenseSystem::GetPartyName(int64_t partyNo) { return GetTeamName(MstPartyNoEnum(partyNo)); }

// ---- foes

Ref<WallDefenseTargetData> WallDefenseSystem::GetTargetData(const Targets& targets, int64_t id)
{
    const auto found = std::ranges::find_if(targets, [id](const auto& target) { return target->DataId == id; });
    return found == targets.end() ? nullptr : *found;
}

// Own foes only, still within their time and of the given type.
WallDefenseSystem::Targets WallDefenseSystem::GetOwnTargetData(MstWdEnemyTypeEnum type) const
{
    auto targets = Targets::Empty();
    for (const auto& target : WallDefenseTargetDatas)
        if (target->TargetKind == WallDefenseTargetData::Kind::Own && target->IsValidTime()
            && target->GetEnemyTypeEnum() == type)
            targets.push_back(target);
    return targets;
}

// Wider than GetOwnTargetData: other players' foes count too, and the time isn't checked.
bool WallDefenseSystem::IsExistEnemyTypeAll(MstWdEnemyTypeEnum type) const
{
    return std::ranges::any_of(
        WallDefenseTargetDatas, [type](const auto& target) { return target->GetEnemyTypeEnum() == type; });
}

Ref<WallDefenseTargetData> WallDefenseSystem::GetFieldTargetData() const
{
    // The first group with a foe in it decides: with two Majin and one Strong present, a Majin is
    // chosen. The plus signs turn the lambdas into plain function pointers, so that the list has a
    // single element type.
    for (const auto isMeant : {+[](MstWdEnemyTypeEnum type) { return type == MstWdEnemyTypeEnum::Apostle; },
             +[](MstWdEnemyTypeEnum type) { return type == MstWdEnemyTypeEnum::Majin; },
             +[](MstWdEnemyTypeEnum type) { return type == MstWdEnemyTypeEnum::Strong || IsAnyWeak(type); }})
    {
        auto candidates = Targets::Empty();
        for (const auto& target : WallDefenseTargetDatas)
            if (isMeant(target->GetEnemyTypeEnum()))
                candidates.push_back(target);
        if (!candidates.empty())
            return SelectTargetData(candidates);
    }
    return nullptr;
}

// Foes from calls for help are preferred, with one drawn at random. Without any, the first
// candidate is taken, or null if there is none.
Ref<WallDefenseTargetData> WallDefenseSystem::SelectTargetData(const Targets& candidates)
{
    auto reliefs = candidates;
    std::erase_if(reliefs, [](const auto& target) { return !target->IsRelief(); });
    if (!reliefs.empty())
        return reliefs[size_t(RandUtil().NextInt(int32_t(reliefs.size())))];
    return candidates.empty() ? nullptr : candidates.front();
}

List<int64_t> WallDefenseSystem::GetFriendRequestList() const
{
    List<int64_t> userIds;
    for (const auto& target : WallDefenseTargetDatas)
        if (target->IsRelief() && std::ranges::count(userIds, target->GetUserId()) == 0)
            userIds.push_back(target->GetUserId());
    return userIds;
}

// ---- what has happened

void WallDefenseSystem::CheckHelpNotifications(const Notifications& notifications)
{
    // One victory is enough to mark the reward log as having something new. UpdateRewardLogDialog
    // clears the mark.
    if (std::ranges::any_of(notifications, [](const auto& notification)
            { return notification->NotificationType == WalldefenseHelpNotificationType::Success; }))
        WallDefenses::SetUpdateWdRewardLog(true);
}

List<Ref<WalldefenseDamageInfo>> WallDefenseSystem::GetDamageInfoList(const WalldefenseHelpNotification* notification)
{
    List<Ref<WalldefenseDamageInfo>> hits;
    if (notification)
        hits = notification->DamageInfo;
    if (hits.empty())
        return {};
    // Sorted by damage first, so that each later pass picks in that order. Hits of A 900, B 700 as
    // MVP, friend F 500 and the player 300 end up as B, player, F, A.
    std::ranges::stable_sort(hits, std::greater(), [](const auto& hit) { return hit->MaxDamage; });
    List<Ref<WalldefenseDamageInfo>> ranked;
    const auto take = [&](size_t most, const auto& isNext)
    {
        for (auto& hit : hits)
            if (most > 0 && hit && isNext(*hit))
            {
                // A taken hit leaves null behind, which later passes step over, so nobody is
                // ranked twice.
                ranked.push_back(std::exchange(hit, nullptr));
                --most;
            }
    };
    const auto isAny = [](const auto&) { return true; };
    take(1, [](const auto& hit) { return hit.IsMvp; });
    // Nobody is marked as MVP, so the highest damage takes the first place.
    if (ranked.empty())
        take(1, isAny);
    // Takes nothing if the player already stands first.
    take(1, [userId = Hub()->GetUserId()](const auto& hit) { return hit.UserId == userId; });
    take(hits.size(), [friends = Hub<ShopAndFriends>()](const auto& hit) { return friends->IsFriend(hit.UserId); });
    take(hits.size(), isAny);
    return ranked;
}

WallDefenseSystem::Items WallDefenseSystem::GetItemModelList(const WalldefenseHelpNotification* notification) const
{
    if (AddItemList.IsAbsent() || !notification)
        return {};
    auto items = Items::Empty();
    // An item may lack the index, so its presence is checked before it is read and compared.
    for (const auto& item : AddItemList)
        if (item->SubParamDic.contains(EnumSubParamType::WdNotiIndex)
            && GetCommon(item, EnumSubParamType::WdNotiIndex) == notification->NotiIndex)
            items.push_back(item);
    return items;
}

// ---- waves

Ref<const MstWdWaveScheduleRecord> WallDefenseSystem::GetWaveScheduleRecord() const
{
    const auto& waves = Master().Get<MstWdWaveScheduleRecord>();
    // During a wave this is the wave's own record, between waves the next one to come.
    return IsArrivedWave() ? GetRecord(waves, GetEventId(), _waveId) : GetNextRecord(waves, GetEventId());
}

Ref<const MstWdWaveScheduleRecord> WallDefenseSystem::GetLastWaveScheduleRecord(bool waveEnd) const
{
    return GetLastRecord(Master().Get<MstWdWaveScheduleRecord>(), GetEventId(), waveEnd);
}

std::string WallDefenseSystem::GetWaveNumString(int64_t num)
{
    using enum MstMessageTypeEnum;
    // Relies on the message ids for the number words following one another: 3 gives WdNumOne + 2.
    // A 0 gives an empty text, which the last line needs for round tens.
    const auto word = [](int64_t digit) // 1 to 10
    { return digit < 1 ? std::string() : Message::Get(MstMessageTypeEnum(int64_t(WdNumOne) + digit - 1)); };
    if (num < 10)
        return word(num);
    // The word for ten serves as the test: longer than one UTF-16 unit means digits.
    if (CountUtf16(word(10)) > 1) // this language writes digits, which can't be put together like words
        return std::to_string(num);
    const int64_t tens = num / 10;
    // 13 becomes "ten, three", 20 "two, ten" and 25 "two, ten, five". A single ten gets no word in
    // front.
    return (2 <= tens && tens <= 10 ? word(tens) : "") + word(10) + word(num % 10);
}

} // namespace App
