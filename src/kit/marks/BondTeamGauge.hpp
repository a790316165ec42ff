#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/bond/BondTeamGaugeSetting.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// How far the crew's rope in a world layer has come to its next knot: kit/BondTeamGauge.json
class BondTeamGauge final : public QelComponent
{
public:
    void Setup(const BondTeamGaugeSetting& setting);
    void CountUp(int64_t addValue, float duration);
    void DisplayAddPoint(int64_t addValue); // still to come; below 1: nothing
    void SetDisplayMaxPoint(bool onOff); // that nothing is left to reach, in place of it
    bool IsPointOverBorder() const { return _latestPoint >= _latestBorder; }
    Routine WaitForPlayAnimIn();
    Routine WaitForPlayAnimUp(int64_t addPoint);
    void PlayMax();
    Routine ShowInfoDialog(); // how much is missing to the next knot

private:
    void Bind(SceneFields& fields) override;
    void ShowPoints();

    Handle<Label> _addPts, _iconLitState;
    Handle<SceneObject> _objMax;
    Handle<QelUIGauge> _gaugeFix;
    Handle<AppButton> _button; // where a tap leads somewhere
    Handle<ClipPlayer> _anim; // "Default", "Up", "Max"
    int64_t _latestPoint = 0, _latestBorder = 0, _beforeBorder = 0;
};

enum class BondEffect // by how much a bond grows
{
    Small,
    Middle,
    Large
};
constexpr BondEffect GetBondEffect(int64_t points)
{
    return points <= 1 ? BondEffect::Small : points < 5 ? BondEffect::Middle : BondEffect::Large;
}

} // namespace App
