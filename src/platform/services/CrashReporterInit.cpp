/*
 * Keeps a running "crash" note of where the game was, for reading after a crash. WhenCreated
 * installs the report as the service behind SmartReporter, and the component then feeds it pauses,
 * scene changes and a last line when it is destroyed. Scene changes are found by comparing the
 * loaded scenes with those of the frame before.
 */
#include "platform/services/CrashReporterInit.hpp"

#include "core/SmartReporter.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "platform/phone/Device.hpp"
#include "platform/phone/Phone.hpp"

#include <algorithm>
#include <filesystem>

namespace App
{

HOVRA_COMPONENT(CrashReporterInit)

namespace
{

constexpr std::string_view Forever = "Forever"; // the scene that never goes; see Scene::KeepForever

class CrashReport final : public SmartReporter::IService
{
public:
    CrashReport()
    {
        // With an error code the rename doesn't throw when there is no file to move.
        std::error_code none; // there may be no run before
        std::filesystem::rename(Phone::NotePath("crash"), Phone::NotePath("crash_before"), none);
    }
    void SetUserId(const std::string& id) override
    {
        _isCollecting = true;
        Phone::Note("crash", "player " + id);
    }
    void SetCustomKey(const std::string& key, const std::string& value) override
    {
        Phone::Note("crash", key + ": " + value);
    }
    void AddLog(const std::string& line) override { Phone::Note("crash", line); }
    bool IsCollecting() const override { return _isCollecting; }

private:
    bool _isCollecting = false;
};

} // namespace

void CrashReporterInit::WhenCreated()
{
    // Being static, the report outlives this component, so the pointer given to SmartReporter
    // stays valid. Its constructor runs once per process and moves the old note away before the
    // first new line is written.
    static CrashReport report;
    SmartReporter::SetService(&report);
    IsAvailable = true;
    Background::OnChange.Add({this, &CrashReporterInit::OnApplicationPause});
}

// A report without this line is that of a crash.
void CrashReporterInit::WhenDestroyed() { SmartReporter::AddLog("the game has ended"); }

void CrashReporterInit::AddLog(const std::string& line)
{
    // Whole megabytes, rounded down: 524800 / 1024 gives 512.
    SmartReporter::AddLog(line + " " + std::to_string(Device::UsedMemorySize() / 1024) + "MB");
}

void CrashReporterInit::OnApplicationPause(bool isPaused)
{
    AddLog(std::string("OnApplicationPause ") + (isPaused ? "True" : "False"));
}

void CrashReporterInit::EachFrame()
{
    std::vector<std::string> scenes;
    // The lasting scene is left out, since it would stay through each change and make every load
    // look additive.
    for (const auto& scene : Scene::All())
        if (scene->IsLoaded() && scene->Name() != Forever)
            scenes.push_back(scene->Name());
    const std::string active = Scene::Active() ? Scene::Active()->Name() : "";
    if (scenes == _scenes && active == _activeScene)
        return;
    const auto stays = [](const std::vector<std::string>& list, const std::string& name)
    { return std::ranges::find(list, name) != list.end(); };
    // A load is additive when at least one earlier scene is still there: from {A} to {A, B} is
    // "Additive", from {A} to {B} is "Single". On the first frame nothing came before, so it is
    // "Single".
    const bool isAdded = std::ranges::any_of(_scenes, [&](const std::string& name) { return stays(scenes, name); });
    for (const std::string& name : scenes)
        if (!stays(_scenes, name))
            AddLog("OnSceneLoaded " + name + " mode:" + (isAdded ? "Additive" : "Single"));
    for (const std::string& name : _scenes)
        if (!stays(scenes, name))
            AddLog("OnSceneUnload " + name);
    if (active != _activeScene)
        AddLog("OnSceneActiveChanged " + _activeScene + "->" + active);
    // Stored only after the lines above have compared old and new.
    _scenes = std::move(scenes);
    _activeScene = active;
}

} // namespace App
