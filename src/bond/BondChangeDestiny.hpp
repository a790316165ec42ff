#pragma once
#include "kit/marks/BondTeamGauge.hpp"

namespace App
{

// The crew's rope has opened a story of the record book: its knot shows itself, and the screen turns white.
// bond/ChangeDestiny.json
class BondChangeDestiny final : public QelComponent
{
public:
    struct Setting
    {
        BondTeamGaugeSetting TeamGaugeSetting; // of a change, with the story's title
    };

    void Setup(const Setting& setting);
    Routine StartIn();
    Routine StartOut();

private:
    void Bind(SceneFields& fields) override;

    Handle<BondTeamGauge> _teamGauge;
    Handle<SceneObject> _objWhiteOut, _objInformation, _objBg;
    Handle<Label> _information1, _information2;
    Handle<ClipPlayer> _animWhiteOut, _animTextIn; // "Default", "Out"
};

} // namespace App
