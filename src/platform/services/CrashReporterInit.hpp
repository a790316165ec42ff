#pragma once
#include "core/QelComponent.hpp"

#include <string>
#include <vector>

namespace App
{

// Begins the report that a crash would leave behind, and notes in it where the game was. The report stays on this
// machine: phone/crash.txt, that of the run before in phone/crash_before.txt.
class CrashReporterInit final : public QelComponent
{
public:
    static inline bool IsAvailable = false;

private:
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;
    void OnApplicationPause(bool isPaused);
    static void AddLog(const std::string& line); // with the memory in use behind it

    std::vector<std::string> _scenes;
    std::string _activeScene;
};

} // namespace App
