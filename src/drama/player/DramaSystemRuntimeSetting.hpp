#pragma once
#include "drama/file/DramaSceneData.hpp"

#include <string>
#include <vector>

namespace App
{

// The options of the story that plays: its own, those that the player chose and the app remembers, and what the menu
// has asked for.
class DramaSystemRuntimeSetting
{
public:
    DramaSystemRuntimeSetting(Ref<const DramaSceneSetting> baseSetting, int64_t worldLayerId, int32_t skipIndex);

    using SceneType = DramaSceneSetting::SceneType;
    SceneType GetSceneType() const { return _baseSetting->Type; }
    bool IsAdvMode() const { return _baseSetting->Type == SceneType::Adventure; }
    bool IsSimpleTalk() const { return _baseSetting->Type == SceneType::SimpleTalk; }
    bool AutoTalkCharaActivation() const { return _baseSetting->AutoTalkCharaActivation; }
    bool UseChoiceItemDisplayRead() const { return _baseSetting->UseChoiceItemDisplayRead; }
    bool SkipDisable() const { return _baseSetting->SkipDisable; }

    const int64_t WorldLayerId;
    std::string MonologueColor; // "#B8D0DF"
    float TextSpeed = 0; // seconds for each step of typing; 0: the whole line at once
    std::string TextSpeedName; // as the menu shows it
    bool IsTextSpeedDefault() const { return _textSpeedIndex == 0; }
    bool IsAuto = false; // lines go on by themselves
    std::string AutoName;

    int32_t SkipIndex = 0; // commands before this one are skipped
    bool SkipToEnd = false, SkipToBranch = false; // asked for by the player
    bool IsFastForward = false;

    void Skip() { SkipToEnd = true; }
    void ToggleTextSpeed();
    void ToggleAuto();
    void UpdateAppPrefs() const; // remembers what the player chose

private:
    void UpdateTextSpeed();
    void UpdateAuto();

    const Ref<const DramaSceneSetting> _baseSetting;
    float _baseTextWaitTime = 0;
    std::vector<int64_t> _textSpeedList; // in the order of the menu
    int32_t _textSpeedIndex = 0;
};

} // namespace App
