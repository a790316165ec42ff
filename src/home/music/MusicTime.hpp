#pragma once
#include "core/App.hpp"
#include "records/master/audio.hpp"

// Where a tune stands, in milliseconds. Past its end it goes on from its loop's beginning.
namespace App::MusicTime
{

int64_t GetTrackTime(const MstAudioBgmRecord& tune);
int64_t GetOnePlayEndTime(const MstAudioBgmRecord& tune); // a little earlier, so that the next one follows at once
int64_t GetPosition(const MstAudioBgmRecord& tune, int64_t playedTime);

} // namespace App::MusicTime
