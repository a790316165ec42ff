#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/TaskComponent.hpp"
#include "drama/portrait/PortraitSlot.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/rescue_names.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The crew has fallen and rings for help. The player can look whether somebody has come, every half a minute, or give
// up: rescue/Requesting.json
class RescueRequesting final : public TaskComponent
{
public:
    struct Setting
    {
        int64_t RescueId = 0;
        Ref<const MstRescueLayerFloorRecord> FloorRecord; // where they wait
        int64_t CharaId = 0, StyleId = 0; // who is seen; 0 for nobody
        Callback<bool()> IsReady; // its screen has time
        Callback<void()> OnClickRefreshCallback, OnClickReturnCallback;
        Callback<void()> OnCancel; // the player has confirmed it
    };
    static constexpr float UpdateIntervalSeconds = 29;

    Routine Open(Setting setting); // ends when everything can be seen
    void KeepRequesting(); // nobody has come yet
    Routine Close();
    bool IsIdle() const override
    {
        return TaskComponent::IsIdle() && _setting.IsReady() && !_captureButton->IsCapturing();
    }

    static std::string GetTimerText(float seconds); // "(00:30)"

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    float GetPause() const; // seconds until the player may look again
    Routine LoadLayers();
    Routine AskCancel();
    Routine PlayOpeningSound();

    Handle<AppButton> _btnCancel, _btnRefresh, _btnReturn;
    Handle<Label> _textLayerName, _textFloorNum, _textTimer;
    Handle<ClipPlayer> _anim; // "Default", "Out"
    Handle<SceneObject> _root, _nullChara;
    Handle<Image> _imgShadow, _imgOutline, _imgCover; // whoever is seen: two behind the portrait, one over it
    Handle<CaptureScreenButton> _captureButton; // only with somebody to be seen
    Setting _setting;
    Time _lastUpdateTime; // when nobody had come
    PortraitSlot _portrait;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
