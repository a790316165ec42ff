#pragma once
#include "kit/levelup/LevelUpPanel.hpp"

namespace App
{

// A spirit has grown, and may be able to protect a party from now on.
class CommonLevelUpSpirit final : public LevelUpPanel
{
public:
    // The party's own comes without a sound.
    Routine Play(CommonLevelUpUnitData unit, bool isProtection, Callback<void()> onLeave);

private:
    void Bind(SceneFields& fields) override;
    void SetUnitResult(const CommonLevelUpUnitData& unit);

    Handle<ClipPlayer> _simpleAnimationProtection; // over it when its protection opens: "Default", "Loop", "Out"
    Handle<SceneObject> _nullProtectionOn, _nullProtectionOff;
    Handle<Label> _textProtectionLevel, _protectionOnText;
    bool _isOpenProtection = false;
};

} // namespace App
