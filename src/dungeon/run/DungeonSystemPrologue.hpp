#pragma once
#include "dungeon/run/DungeonSystem.hpp"

namespace App
{

class TutorialDungeonSetting;

// A run of the prologue: no menus, and nothing of it reaches the server or stays on the device. A lesson may lead the
// crew by itself or take the buttons away.
class DungeonSystemPrologue final : public DungeonSystem
{
private:
    void SetupDungeonStart() override;
    Routine UpdatePlayStart() override;
    Routine UpdatePlay() override;
    Routine UpdateResult() override;

    void ApplyLesson(const TutorialDungeonSetting& lesson);
    bool IsReleased(const TutorialDungeonSetting& lesson) const; // the story was seen after which the player steers
    void LeadCrew(bool isLed);

    bool _isLed = false; // the crew walks to the exit by itself
};

} // namespace App
