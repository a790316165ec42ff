#pragma once
#include "kit/rescue/DungeonRescueeListItem.hpp"
#include "kit/rescue/RescueProofAddParam.hpp"
#include "ui/BackKey.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// Who has just been brought up, and what they gave for it: rescue/RescueSuccess.json
class DungeonRescueSuccess final : public QelComponent
{
public:
    struct Setting
    {
        int64_t RescueId = 0, LayerId = 0, FloorIdx = 0;
        int64_t CurrentEffectPercent = 0; // hundredths, of all gifts of that kind; so is the next
        int32_t CurrentProofNum = 0;
        int32_t UserIndex = 0; // among those of the floor
        Ref<RescueRequestUserDisplayData> UserDisplayData;
    };

    void Setup(const Setting& setting); // shown the next time that play goes on
    bool IsPlayable() const { return _setting.has_value(); }
    Routine Play(bool exit); // until it was closed. When the crew leaves, it stays below the loading screen.

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_root, _anim, _proofParam, _rescueeListItem, _btnClose, _captureButton));
    }
    void WhenCreated() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void OnClickClose();
    void EnableButtons(bool isEnabled);

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default", "Loop", "Out"
    Handle<RescueProofAddParam> _proofParam;
    Handle<DungeonRescueeListItem> _rescueeListItem;
    Handle<AppButton> _btnClose;
    Handle<CaptureScreenButton> _captureButton; // it stays until others have seen the picture
    BackKeyUtil _backKey;
    std::optional<Setting> _setting;
    bool _isClose = false;
};

} // namespace App
