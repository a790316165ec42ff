/*
 * Works out a tune's times in milliseconds: its length, the point where one play ends, and the
 * place in the track after it has looped.
 */
#include "home/music/MusicTime.hpp"

#include <algorithm>

namespace App::MusicTime
{

int64_t GetTrackTime(const MstAudioBgmRecord& tune) { return std::max<int64_t>(0, tune.TrackTime); }

int64_t GetOnePlayEndTime(const MstAudioBgmRecord& tune)
{
    constexpr int64_t Margin = 50;
    // Ending 50 early lets the list move on before GetPosition jumps back at the track's end.
    return std::max<int64_t>(0, std::min<int64_t>(GetTrackTime(tune), tune.OnePlayEndTime) - Margin);
}

int64_t GetPosition(const MstAudioBgmRecord& tune, int64_t playedTime)
{
    const int64_t end = GetTrackTime(tune), back = std::clamp<int64_t>(tune.RepeatBackTime, 0, end);
    // With end 100000 and back 20000, 190000 played gives 20000 + 90000 % 80000 = 30000. An empty
    // loop is returned as played, which avoids dividing by 0.
    return playedTime <= end || end == back ? playedTime : back + (playedTime - end) % (end - back);
}

} // namespace App::MusicTime
