#include "server/game/WallWaves.hpp"

#include "base/Format.hpp"
#include "data/user/CompareRecords.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/user_data.hpp"
#include "records/user/wall_defense.hpp"
#include "server/game/Events.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"
#include "server/game/WallNews.hpp"

#include <algorithm>

namespace Server
{

namespace
{

constexpr int64_t HeraldTicks = 6 * TicksPerHour; // as long as the harbour needs for one of the greatest foes
const ServerText IsOver{.En = "Wave {0} has gone home.", .Ja = "第{0}波が帰っていった"};
const ServerText HasWon{.En = "The wall gave way to wave {0}.", .Ja = "第{0}波で壁が崩れた"};

int64_t CountHeralds(const MstWdWaveScheduleRecord& wave, Time until)
{
    return (until - wave.Start).Ticks / HeraldTicks;
}

bool IsHeld(const MstWdWaveScheduleRecord& wave) // a wave that loses nobody breaks the wall
{
    return CountHeralds(wave, wave.End) > 0;
}

const MstWdWaveScheduleRecord* FindLast(const Command& command, int64_t eventId) // that has begun
{
    const MstWdWaveScheduleRecord* last = nullptr;
    for (const MstWdWaveScheduleRecord& wave : command.Master().Get<MstWdWaveScheduleRecord>().Each(eventId))
        if (wave.Start <= command.Now() && (!last || last->Start < wave.Start))
            last = &wave;
    return last;
}

void SetDestroyCount(Command& command, const WalldefenseInfo& held, int64_t count, Ref<UserData>& update)
{
    if (held.ApostleDestroyCountAtCurrentWave == count)
        return;
    const auto info = MakeRef<WalldefenseInfo>(held);
    info->ApostleDestroyCountAtCurrentWave = count;
    command.Change(&UserData::WalldefenseInfos, info, update);
}

// The last wave, if it is over and the player, who has fought, hasn't heard of it.
const MstWdWaveScheduleRecord* FindUnpaid(const Command& command, int64_t eventId)
{
    const MstWdWaveScheduleRecord* wave = FindLast(command, eventId);
    const auto info = FindSame(command.User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
    const auto isAboutIt = [wave](const auto& entry)
    { return entry->SearcherUserId == 0 && entry->LogDateTime == wave->End; };
    const bool isUnpaid = wave && wave->End < command.Now() && info && info->Score > 0
        && std::ranges::none_of(command.Account->WallRewards, isAboutIt);
    return isUnpaid ? wave : nullptr;
}

void Pay(Command& command, const MstWdWaveScheduleRecord& wave, Ref<UserData>& update, Gifts& gifts)
{
    const bool isHeld = IsHeld(wave);
    const size_t first = gifts.size();
    for (const MstWdWaveRewardRecord& row : command.Master().Get<MstWdWaveRewardRecord>().Each(wave.Id))
        if (isHeld && row.RemainMinutes == 0) // the harbour never wins early
            GiveRewardSet<MstWdRewardSetRecord>(
                command, row.RewardSet, wave.Id, EnumTagType::WdWaveReward, update, gifts);
    CountMissions(command, MstMissionActionTypeEnum::WallDefenseNWaveWin, isHeld, update);
    command.Account->WallRewards.push_back(MakeRef<WalldefenseRewardLog>(WalldefenseRewardLog{.LogDateTime = wave.End,
        .Message = Format(InLanguageOf(command.Game, isHeld ? &IsOver : &HasWon), {wave.SubId}),
        .RewardMessage = Describe(command, std::span(gifts).subspan(first)),
        .IsSuccess = isHeld}));
}

} // namespace

int64_t GetWave(const Command& command, int64_t eventId)
{
    const MstWdWaveScheduleRecord* wave = FindLast(command, eventId);
    return wave && command.Now() <= wave->End ? wave->SubId : 0;
}

void TellOfWaves(Command& command, int64_t eventId, ProtocolWalldefenseGetInfoResponse& response)
{
    const MstWdWaveScheduleRecord* wave = FindLast(command, eventId);
    const auto info = FindSame(command.User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
    if (!wave || !info)
        return;
    if (command.Now() <= wave->End)
        return SetDestroyCount(command, *info, CountHeralds(*wave, command.Now()), response.UpdateUserData);
    if (!FindUnpaid(command, eventId))
        return;
    const auto news = MakeRef<WalldefenseHelpNotification>();
    news->NotificationType =
        IsHeld(*wave) ? WalldefenseHelpNotificationType::WaveEnd : WalldefenseHelpNotificationType::WaveBadEnd;
    news->NotificateionDateTime = wave->End;
    news->AttackedApostleCount = CountHeralds(*wave, wave->End);
    response.HelpNotificationList.push_back(news);
    Gifts gifts;
    Pay(command, *wave, response.UpdateUserData, gifts);
}

void PayLastWave(Command& command, int64_t eventId, Ref<UserData>& update, Gifts& gifts)
{
    if (const auto* wave = FindUnpaid(command, eventId))
        Pay(command, *wave, update, gifts);
}

} // namespace Server
