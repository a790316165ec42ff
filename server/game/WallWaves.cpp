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
constexpr int64_t HelpTicks = 30 * TicksPerMinute; // what each foe that the player has sent home saves it
const ServerText IsOver{.En = "Wave {0} has gone home.", .Ja = "第{0}波が帰っていった"};
const ServerText HasWon{.En = "The wall gave way to wave {0}.", .Ja = "第{0}波で壁が崩れた"};

bool IsWithin(const MstWdWaveScheduleRecord& wave, Time time) { return wave.Start <= time && time <= wave.End; }

Span GetHelp(const Command& command, const MstWdWaveScheduleRecord& wave)
{
    return Span{HelpTicks
        * std::ranges::count_if(command.Account->WallRewards,
            [&wave](const auto& entry) { return entry->SearcherUserId > 0 && IsWithin(wave, entry->LogDateTime); })};
}

int64_t CountHeralds(const Command& command, const MstWdWaveScheduleRecord& wave, Time until)
{
    return ((until - wave.Start).Ticks + GetHelp(command, wave).Ticks) / HeraldTicks;
}

// When the last Herald falls. A wave has as many as the harbour alone fells in its time, and at least one: where even
// that one would take longer than the wave, the wall gives way unless the player helps.
Time GetVictory(const Command& command, const MstWdWaveScheduleRecord& wave)
{
    const int64_t heralds = std::max<int64_t>((wave.End - wave.Start).Ticks / HeraldTicks, 1);
    return wave.Start + Span{heralds * HeraldTicks} - GetHelp(command, wave);
}

bool IsHeld(const Command& command, const MstWdWaveScheduleRecord& wave)
{
    return GetVictory(command, wave) <= wave.End;
}

Time GetEnd(const Command& command, const MstWdWaveScheduleRecord& wave)
{
    // Within the wave, however many were sent home at once: the log tells by this time which wave has paid.
    return std::clamp(GetVictory(command, wave), wave.Start, wave.End);
}

const MstWdWaveScheduleRecord* FindLast(const Command& command, int64_t eventId) // that has begun
{
    const MstWdWaveScheduleRecord* last = nullptr;
    for (const MstWdWaveScheduleRecord& wave : command.Master().Get<MstWdWaveScheduleRecord>().Each(eventId))
        if (wave.Start <= command.Now() && (!last || last->Start < wave.Start))
            last = &wave;
    return last;
}

void SetDestroyCount(Command& command, const WalldefenseInfo& held, int64_t count)
{
    if (held.ApostleDestroyCountAtCurrentWave == count)
        return;
    const auto info = MakeRef<WalldefenseInfo>(held);
    info->ApostleDestroyCountAtCurrentWave = count;
    command.Change(&UserData::WalldefenseInfos, info);
}

// The waves that are over and of which the player, who has fought, hasn't heard: the last one, and those before it in
// which foes were sent home.
std::vector<const MstWdWaveScheduleRecord*> FindUnpaid(const Command& command, int64_t eventId)
{
    std::vector<const MstWdWaveScheduleRecord*> unpaid;
    const auto info = FindSame(command.User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
    if (!info || info->Score <= 0)
        return unpaid;
    const MstWdWaveScheduleRecord* last = FindLast(command, eventId);
    for (const MstWdWaveScheduleRecord& wave : command.Master().Get<MstWdWaveScheduleRecord>().Each(eventId))
    {
        const auto isAboutIt = [&wave](const auto& entry)
        { return entry->SearcherUserId == 0 && IsWithin(wave, entry->LogDateTime); };
        if (wave.Start <= command.Now() && GetEnd(command, wave) < command.Now()
            && (&wave == last || GetHelp(command, wave).Ticks > 0)
            && std::ranges::none_of(command.Account->WallRewards, isAboutIt))
            unpaid.push_back(&wave);
    }
    return unpaid;
}

void Pay(Command& command, const MstWdWaveScheduleRecord& wave, Gifts& gifts)
{
    const bool isHeld = IsHeld(command, wave);
    const Time end = GetEnd(command, wave);
    const size_t first = gifts.size();
    const MstWdWaveRewardRecord* reward = nullptr; // the earlier, the better
    for (const MstWdWaveRewardRecord& row : command.Master().Get<MstWdWaveRewardRecord>().Each(wave.Id))
        if (isHeld && row.RemainMinutes * TicksPerMinute <= (wave.End - end).Ticks
            && (!reward || reward->RemainMinutes < row.RemainMinutes))
            reward = &row;
    if (reward)
        GiveRewardSet<MstWdRewardSetRecord>(command, reward->RewardSet, wave.Id, EnumTagType::WdWaveReward, gifts);
    CountMissions(command, MstMissionActionTypeEnum::WallDefenseNWaveWin, isHeld);
    command.Account->WallRewards.push_back(MakeRef<WalldefenseRewardLog>(WalldefenseRewardLog{.LogDateTime = end,
        .Message = Format(InLanguageOf(command.Game, isHeld ? &IsOver : &HasWon), {wave.SubId}),
        .RewardMessage = Describe(command, std::span(gifts).subspan(first)),
        .IsSuccess = isHeld}));
}

} // namespace

int64_t GetWave(const Command& command, int64_t eventId)
{
    const MstWdWaveScheduleRecord* wave = FindLast(command, eventId);
    return wave && command.Now() <= GetEnd(command, *wave) ? wave->SubId : 0;
}

void TellOfWaves(Command& command, int64_t eventId, ProtocolWalldefenseGetInfoResponse& response)
{
    const MstWdWaveScheduleRecord* wave = FindLast(command, eventId);
    const auto info = FindSame(command.User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
    if (!wave || !info)
        return;
    const Time end = GetEnd(command, *wave);
    if (command.Now() <= end)
        SetDestroyCount(command, *info, CountHeralds(command, *wave, command.Now()));
    const auto unpaid = FindUnpaid(command, eventId);
    if (!unpaid.empty() && unpaid.back() == wave) // the log tells of the others
    {
        const auto news = MakeRef<WalldefenseHelpNotification>();
        news->NotificationType = IsHeld(command, *wave) ? WalldefenseHelpNotificationType::WaveEnd
                                                        : WalldefenseHelpNotificationType::WaveBadEnd;
        news->NotificateionDateTime = end;
        news->AttackedApostleCount = CountHeralds(command, *wave, end);
        response.HelpNotificationList.push_back(news);
    }
    Gifts gifts;
    PayWaves(command, eventId, gifts);
}

void PayWaves(Command& command, int64_t eventId, Gifts& gifts)
{
    for (const auto* wave : FindUnpaid(command, eventId))
        Pay(command, *wave, gifts);
}

} // namespace Server
