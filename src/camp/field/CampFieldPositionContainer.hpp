#pragma once
#include "camp/field/CampFieldPosition.hpp"
#include "engine/ClipPlayer.hpp"

#include <map>

namespace App
{

// The places of a camp, and its cameras: one sees all of it, each of the others one place. One of them is on.
class CampFieldPositionContainer final : public QelComponent
{
public:
    using Positions = std::map<MstCampFieldPositionEnum, Handle<CampFieldPosition>>;
    const Positions& GetFieldPositions() const { return _cacheFieldPositions; }
    Handle<CampFieldPosition> GetFieldPosition(MstCampFieldPositionEnum position) const; // none where there is none

    void ShowWhole();
    void ShowPosition(MstCampFieldPositionEnum position); // nothing where there is none
    void StopWholeVirtualCameraAnim();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ClearPositionVirtualCamera();

    CampFieldActSetting _actSetting;
    Handle<VirtualCamera> _wholeVcam;
    Handle<ClipPlayer> _wholeVcamAnim; // it drifts a little
    std::vector<Handle<CampFieldPosition>> _fieldPositions; // the last one counts where two are the same
    Positions _cacheFieldPositions;
};

} // namespace App
