#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "hub/bond/BondTeamGaugeSetting.hpp"
#include "ui/AppButton.hpp"

#include <array>

namespace App
{

// A story of the record book on the crew's rope: a knot that lights up once the crew has come that far.
class BondVarnelStepIcon final : public QelComponent
{
public:
    void Initialize(bool onOff);
    void SetIconLit();
    Routine StartAppealAnim();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_objOff, _objOn, _effAnim)); }

    Handle<SceneObject> _objOff, _objOn;
    Handle<ClipPlayer> _effAnim; // "OffToOn", "OnLoop", "OnToAppeal", "AppealLoop"
};

// How far the crew's rope in a world layer has come to its next knot: kit/BondTeamGauge.json
class BondTeamGauge final : public QelComponent
{
public:
    void Setup(BondTeamGaugeSetting setting);
    void CountUp(int64_t addValue, float duration);
    void DisplayAddPoint(int64_t addValue); // still to come; below 1: nothing
    void SetBondEffect(int64_t addPoint);
    void SetDisplayMaxPoint(bool onOff); // that nothing is left to reach, in place of what is still to come
    bool IsPointOverBorder() const { return _latestPoint >= _latestBorder; }
    Routine WaitForPlayAnimIn();
    Routine WaitForPlayAnimUp(int64_t addPoint);
    void PlayMax();
    Routine ShowInfoDialog(); // how much is missing to the next knot

    // A story has opened: its knot shows itself, beside its title.
    void PlayAnimChangeDestiny();
    Routine WaitForAnimChangeDestiny();
    Routine WaitForIconAppeal();
    void SetDisplayEffect(bool onOff);

private:
    void Bind(SceneFields& fields) override;
    void ShowPoints();
    void ShowDeathWord();
    void SetupIcons();
    float CalcGaugeRate(int64_t point) const;
    Handle<BondVarnelStepIcon> GetCurrentIcon(int32_t index) const;

    Handle<Label> _addPts, _iconLitState, _deathWord;
    Handle<SceneObject> _objMax, _objPointRoot, _objDeathWordRoot, _objTextPtMax;
    Handle<SceneObject> _objEmblemEff, _objGaugeMaxEff;
    std::vector<Handle<SceneObject>> _objBondEff; // for a little, for some, for a lot
    std::vector<Handle<BondVarnelStepIcon>> _stepIcons;
    Handle<Image> _gaugeFix; // the lit rope, which is uncovered from its beginning on
    Handle<AppButton> _button; // where a tap leads somewhere
    Handle<ClipPlayer> _anim; // "Default", "Up", "Max", "ChangeDestiny_In"
    Handle<ClipPlayer> _objGaugeNormalEff; // glows with each point, and dies out after the last one

    BondTeamGaugeSetting _setting;
    Handle<Tween> _growth;
    int32_t _currentIconIndex = 0; // lights up when the rope is full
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
