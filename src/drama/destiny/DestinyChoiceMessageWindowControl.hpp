#pragma once
#include "core/QelComponent.hpp"
#include "drama/destiny/DestinyChoiceKeyCharaControl.hpp"
#include "drama/talk/DramaTalkWindow.hpp"
#include "ui/text/FontTagResolver.hpp"

namespace App
{

// What is said at the doors: the guide has a face beside the words, all others have a window as in stories.
class DestinyChoiceMessageWindowControl final : public QelComponent
{
public:
    using TalkInfo = DestinyChoicePlayParameter::TalkInfo;
    enum class Mode
    {
        Invalid = -1,
        DungeonUI,
        AdventureUI
    };
    struct MessageSetting
    {
        float IntervalTime = -1, WaitTime = -1; // seconds a letter and after the last one; below 0: the scene's own
        bool RequireTap = true;
    };

    void Initialize(Handle<DestinyChoiceKeyCharaControl> charaCtrl) { _charaCtrl = charaCtrl; }
    void SetupMascotChara(int64_t charaId, int64_t bodyId, int64_t faceId);
    void RemoveMascotChara();

    Routine Talk(std::vector<TalkInfo> talk, MessageSetting setting); // with their voices, one after the other
    Routine ShowMessage(Mode mode, std::string charaName, std::string message, MessageSetting setting);
    Routine Show(Mode mode);
    Routine Hide();
    void OnTap(); // the rest of the message at once, then the next one

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_windows, _intervalTime, _waitTime)); }
    Routine Write(float interval, float wait);
    Handle<DramaTalkWindow> Current() const { return _windows.at(size_t(_mode)); }
    void ClearWindow();

    std::vector<Handle<DramaTalkWindow>> _windows; // by mode
    float _intervalTime = 0.05f, _waitTime = 0;
    Handle<DestinyChoiceKeyCharaControl> _charaCtrl;
    Mode _mode = Mode::Invalid;
    bool _isTap = false, _isTapWaitForMessageAtOnce = false, _isShowOnce = false;
    FontTagResolver _resolver;
};

} // namespace App
