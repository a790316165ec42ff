#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dungeon/hud/HpGaugeSetting.hpp"
#include "kit/marks/DungeonHpGauge.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// One of the crew at the edge of the screen: face, strength, overdrive.
class DungeonHpGaugeListItem final : public QelComponent
{
public:
    using Position = MstPartyUnitPositionEnum;

    // Its place among those that are seen; higher ones are not.
    static constexpr int32_t LastMain = 3, Extra = 10, Invalid = 1000;

    Callback<void(Position)> OnClickRecoverCallback;
    Position PosEnum = Position::Max; // Max while it shows nobody of the party
    int32_t DisplayOrder = Invalid;

    void Setup(const HpGaugeSetting& setting); // somebody else
    bool IsShowing(int64_t ownerUserId, int64_t styleId) const;
    void SetValues(const HpGaugeSetting& setting);
    void SetHp(const HpGaugeSetting& setting);
    void SetDisplay(bool onOff); // only who stands, and is among the first
    void SetDisplayPanel(bool onOff); // whether a flask would help

    bool IsValid() const { return PosEnum != Position::Max && _styleId > 0 && _hpGauge->IsAlive(); }
    bool IsLoadFinished() const { return !_faceLoad.LoadState || _faceLoad.LoadState->IsDone(); }
    bool IsRecoverFinished() const { return !_isRecovering; }
    int64_t StyleId() const { return _styleId; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void ShowFace();
    void SetExtra(bool onOff, DungeonDefine::SystemMode mode);
    void OnClickRecover();
    Routine UpdateRecover();

    Handle<DungeonHpGauge> _hpGauge;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
    Handle<QelUIGauge> _odGauge;
    Handle<AppButton> _charaButton;
    Handle<Image> _face;
    Handle<SceneObject> _guestFace; // of a guest who is there as a face alone, if the lesson names one
    Handle<SceneObject> _objSelectEnable, _objSelectDisable, _objRecoveryEff, _objExtraTag, _objGuest, _objRescue;

    int64_t _ownerUserId = 0, _styleId = 0;
    SpriteManager::LoadInfo _faceLoad;
    bool _isRecovering = false;
};

} // namespace App
