#pragma once
#include "kit/icons/PanelPointIcon.hpp"
#include "kit/levelup/LevelUpPanel.hpp"

namespace App
{

// Somebody knows a little more: with the points for panels that come with it.
class CommonLevelUpCharacter final : public LevelUpPanel
{
public:
    Routine Play(CommonLevelUpUnitData unit, Callback<void()> onLeave); // told when the player has tapped

private:
    void Bind(SceneFields& fields) override;
    bool SetUnitResult(const CommonLevelUpUnitData& unit); // whether there are such points

    Handle<ClipPlayer> _simpleAnimationPp; // "Default", "Appeal"
    Handle<Label> _textPpAdd, _textPpCurrent;
    Handle<PanelPointIcon> _panelPointIcon;
};

} // namespace App
