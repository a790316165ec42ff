/*
 * Drives the display of an escape: the closing line's model, the two time widgets, the banners,
 * and the bonuses that the player brings along. Loading comes in two steps, first queueing the
 * model in a BatchLoader and then building the object from that loader. After that the run pushes
 * positions and seconds in, and they are passed on to the widgets through Tell, which skips a
 * missing one. IsDungeonEscape decides what is loaded and shown, so the setup methods can also be
 * called on other maps.
 */
#include "dungeon/core/FieldEscape.hpp"

#include "audio/AudioManager.hpp"
#include "battle/hud/escape/DungeonEscapeClock.hpp"
#include "battle/hud/escape/DungeonEscapeInfo.hpp"
#include "battle/hud/escape/DungeonEscapeTime.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonEscapeAreaObject.hpp"
#include "dungeon/things/DungeonHalfwayPointObject.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

#include <array>
#include <cmath>
#include <cstdio>

namespace App
{

// False as well while there is no map, so callers needn't test for one first.
bool FieldEscape::IsDungeonEscape() const { return _dungeonMap && _dungeonMap->IsDungeonEscape(); }

// ---- the line

namespace
{

// Loading and finding share this path; if the two differed, the model would be loaded but not
// found.
constexpr const char* EscapeAreaPath = "3D/Dungeon/Prefab/DungeonObject_EscapeArea";

}

void FieldEscape::LoadEscapeAreaModel(BatchLoader& batchLoader) const
{
    // This just queues the model. SetupEscapeAreaModel must get the same loader once it has
    // finished.
    if (IsDungeonEscape())
        batchLoader.Load<Template>(EscapeAreaPath);
}

void FieldEscape::SetupEscapeAreaModel(const BatchLoader& batchLoader)
{
    // On other maps, or when the loader has no such model, no object is made and the handle stays
    // as it was.
    if (const auto model = IsDungeonEscape() ? batchLoader.Find<Template>(EscapeAreaPath) : nullptr)
        _dungeonEscapeAreaObject = Instantiate<DungeonEscapeAreaObject>(model, Dungeon<FieldRun>()->ObjectRoot());
}

void FieldEscape::SetEscapeAreaPos(Vector3 position, int32_t goalLine)
{
    // The goal line is stored even without a model, so NextGoalLine stays right where nothing is
    // drawn.
    Tell(_dungeonEscapeAreaObject, &DungeonEscapeAreaObject::SetPosition, position);
    _nextGoalLine = goalLine;
}

// ---- the clock

void FieldEscape::SetupEscapeTime(int64_t eventId, int64_t dungeonId)
{
    // The widget is set up on other maps too, with null settings. It asks for the position and the
    // play state through callbacks, so it sees the values of the moment rather than those at
    // setup.
    if (DungeonEscapeTime* time = _eventPrefabs.EscapeTime)
        time->SetUp({.EscapeSettingData = IsDungeonEscape() ? _dungeonMap->EscapeData() : nullptr,
            .GetPlayerPos = {this, &FieldEscape::GetPlayerMapPos},
            .IsPlay = {this, [] { return Dungeon<FieldRun>()->IsPlay(); }}});
    // Setting the display both ways hides a clock that an earlier escape had left visible.
    UIUtil::SetDisplay(_eventPrefabs.EscapeClock, IsDungeonEscape());
    Tell(_eventPrefabs.EscapeClock, &DungeonEscapeClock::SetUp,
        Hub<EscapeEvents>()->IsClearedEscapeDungeon(eventId, dungeonId));
}

Vector2 FieldEscape::GetPlayerMapPos() const
{
    // Needs a map, as _dungeonMap is used without a test. Without a player the start point stands
    // in, and without a start point the result is the zero vector.
    if (PlayerActor)
        return _dungeonMap->GetMapPosition(PlayerActor->GetTransform()->Position());
    const auto& start = _dungeonMap->StartPoint;
    return start ? _dungeonMap->GetMapPosition(start->GetTransform()->Position()) : Vector2();
}

void FieldEscape::UpdateDispEscapeTime(float seconds)
{
    // Both widgets get the same seconds so that they agree; GetEscapeTime later reads them back
    // from the clock.
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::SetTime, seconds);
    Tell(_eventPrefabs.EscapeClock, &DungeonEscapeClock::SetTime, seconds);
}

void FieldEscape::UpdateDispEscapeStopTime(float seconds)
{
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::SetStopTime, seconds);
    Tell(_eventPrefabs.EscapeClock, &DungeonEscapeClock::SetStopTime, seconds);
}

float FieldEscape::GetEscapeTime() const
{
    return _eventPrefabs.EscapeClock ? _eventPrefabs.EscapeClock->GetTime() : 0;
}

void FieldEscape::SetHalfwayPoint(const Callback<void(DungeonHalfwayPointObject*)>& onTouch)
{
    // Assigning replaces the callback that a point had before, so setting this again doesn't make
    // a touch count twice.
    if (_dungeonMap)
        for (const auto& point : _dungeonMap->HalfwayPointObjectList)
            if (point)
                point->OnTouch = onTouch;
}

void FieldEscape::RequestConnectAnimation()
{
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::RequestConnectAnimation);
}

// ---- what is told

std::string FieldEscape::GetEscapeMessageColorTag(const std::string& name) const
{
    // A missing container, an unknown name and the default colour all end in an empty string, so
    // the caller can put the result before its text without a test.
    Colour colour;
    const auto& colours = _eventPrefabs.EscapeMessageColorContainer;
    if (!colours || !colours->TryGetColor(name, colour) || colour == Colour())
        return {};
    // Shares run from 0 to 1 and are rounded to a byte: 1, 0.5 and 0 become 255, 128 and 0, which
    // gives <color=#FF8000>. That is 15 characters and fits the buffer; alpha is left out.
    const auto part = [](float share) { return unsigned(std::lround(share * 255)); };
    std::array<char, 24> tag{};
    std::snprintf(tag.data(), tag.size(), "<color=#%02X%02X%02X>", part(colour.R), part(colour.G), part(colour.B));
    return tag.data();
}

void FieldEscape::SetDispEscapeMessage(bool isShown)
{
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::SetDisplayMessage, isShown);
}

void FieldEscape::SetDisplayAlert(bool isShown)
{
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::SetDisplayAlert, isShown);
}

void FieldEscape::HideEscapeAlertAnimation() { Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::HideAlert); }
void FieldEscape::StopEscapeLoopSe() { Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::StopLoopSe); }

void FieldEscape::SetupEscapeInfo() { UIUtil::SetDisplay(_eventPrefabs.EscapeInfo, IsDungeonEscape()); }

Routine FieldEscape::PlayEscapeStartAnimation()
{
    if (_eventPrefabs.EscapeInfo)
        co_yield _eventPrefabs.EscapeInfo->PlayEscapeStartAnimation();
}

Routine FieldEscape::PlayEscapeEndAnimation()
{
    // Without the banner the whole ending is skipped, its sound and the stop of the music
    // included.
    if (!_eventPrefabs.EscapeInfo)
        co_return;
    // The warnings and the music go before the sound starts and the banner plays, so they don't
    // run on beneath it. The routine then waits for the banner.
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::HideAlert);
    Tell(_eventPrefabs.EscapeTime, &DungeonEscapeTime::HideDanger);
    AudioManager::StopBgmAll();
    AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_GameOver);
    co_yield _eventPrefabs.EscapeInfo->PlayEscapeEndAnimation();
}

void FieldEscape::SetupEscapeCaptureScreenButton(
    int64_t escapeId, int64_t dungeonId, int64_t remainBattleNum, const Ref<ClientPartyData>& party)
{
    // The content is built when the callback is called. The captured Ref keeps the party alive
    // until then and must not be null; the ids and the number of battles stay as they are now.
    Dungeon<FieldMenus>()->SetupCaptureScreenButtonImpl({Always, [escapeId, dungeonId, remainBattleNum, party]
        { return SnsContents::GetEscapeDungeonExploring(escapeId, dungeonId, *party, remainBattleNum); }});
}

// ---- what feathers and spirits bring

void FieldEscape::SetupEscapeBuff(int64_t eventId, int64_t dungeonId)
{
    constexpr int64_t unchanged = 100; // per cent
    // All of these are needed: valid ids for the lookup, a player to strengthen, and a map with
    // escape data.
    if (eventId < 1 || dungeonId < 1 || !PlayerActor || !_dungeonMap || !_dungeonMap->EscapeData())
        return;
    const auto events = Hub<EscapeEvents>();
    const auto [speed, decrease] = events->GetEscapeDungeonSpeedBonusRate(eventId, dungeonId);
    // Speed takes the part above 100 as a share: 120 adds 0.2. A rate of 100 or less changes
    // nothing.
    if (speed > unchanged)
        PlayerActor->AddSpeedRate(float(speed - unchanged) / float(unchanged));
    // Here the whole rate is handed over, not the excess: 150 becomes 150 hundredths, that is 1.5.
    if (decrease > unchanged)
        PlayerActor->Stamina.SetStaminaDecreaseRate(FixedValueInt64::OfHundredths(decrease));
    if (const int64_t stamina = events->GetEscapeDungeonStaminaBonus(eventId, dungeonId, true); stamina >= 1)
    {
        // The maximum grows before the gauge is filled by the same amount, so that there is room
        // for it even when the gauge was full.
        PlayerActor->Stamina.AddStaminaMax(stamina);
        PlayerActor->Stamina.RecoverGauge(stamina);
    }
}

} // namespace App
