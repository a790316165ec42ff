#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// Hit points on a run: their number, and a gauge that turns red and throbs when few are left. What can't be healed any
// more is cut off its end.
class DungeonHpGauge final : public QelComponent
{
public:
    void SetValue(int64_t hp, float rate, float penaltyRate = 0, bool isRecoverable = false);
    void SetStatus(bool isAlive, bool isDispHpInfo, bool isDispHpText);
    void DisabledDangerAnim() { _isDangerAnimEnable = false; } // for good
    bool IsAlive() const { return _gauge && _gauge->Value() > 0; }
    bool IsRecoverable() const { return _isRecoverable; }

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { PlayDanger(); }
    void PlayDanger();

    Handle<Label> _hpText, _hpTitle;
    Handle<QelUIGauge> _gauge;
    Handle<SceneObject> _base; // the gauge's bed
    Handle<SceneObject> _hpInfo, _dead;
    Handle<ColorContainer> _colors, _textColors; // "HP100", "HP99", "HP50", "HP25", "HP0"
    Handle<ClipPlayer> _animDanger; // "Loop01" below a half, "Loop02" below a quarter
    const char* _dangerClip = nullptr;
    float _baseWidth = 0;
    bool _isDangerAnimEnable = true, _isRecoverable = false;
};

} // namespace App
