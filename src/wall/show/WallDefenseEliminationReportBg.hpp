#pragma once
#include "wall/show/WallDefenseEliminationReportPin.hpp"
#include "wall/show/WallDefenseEliminationReportSetting.hpp"

namespace App
{

// The report's map, with a pin for each foe on the way. The last ones are the report's points.
class WallDefenseEliminationReportBg final : public QelComponent
{
public:
    using Setting = WallDefenseEliminationReportSetting;

    void Initialize(const Setting& setting); // as it was when the player last looked
    Routine WaitForPins(); // until each of them looks as it should
    Routine AdvancePinStatus(Setting setting); // when a point was reached
    bool IsNeedShowTutorial() const { return _isNeedShowTutorial; } // the last foe of all is next

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_startPin, _pins)); }
    void ShowFaces(const Setting& setting);
    WallDefenseEliminationReportPin* GetPin(int point, const Setting& setting) const;

    Handle<WallDefenseEliminationReportPin> _startPin;
    std::vector<Handle<WallDefenseEliminationReportPin>> _pins; // at least as many as there can be points
    bool _isNeedShowTutorial = false;
};

} // namespace App
