#pragma once
#include "rescue/top/RescueFloorSelect.hpp"

namespace App
{

// The Diving Bells: crews wait on deep floors, and whoever falls there waits, too. Asks the server for all that its
// RescueFloorSelect shows and wants, and leads down to a floor.
class RescueSequence final : public TaskComponent
{
private:
    using Scene = SceneDefine::StaticScene;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root2D, _floorSelect)); }
    void WhenStarted() override;

    Routine Start();
    Routine TellClosed(std::string title, std::string reason); // and home; never ends
    Routine TellOver();
    Routine AskForCalls();
    Routine ShowFloors();

    Routine Enter(int64_t layerId, int64_t floorIdx);
    Routine Retire();
    Routine Refresh();
    Routine ConfirmRescue(); // whether somebody has come for the player
    Routine ShowHistory();
    void GoToShop();
    void GoToStory(Scene scene, int64_t eventPlaceId);

    Handle<SceneObject> _root2D;
    Handle<RescueFloorSelect> _floorSelect;

    Ref<const MstRescueRecord> _rescue; // once it is known to run
    Ref<ProfileDisplayData> _rescuer; // whom the player has yet to hear of
    List<Ref<RescueRequestAppeal>> _appeals;
};

} // namespace App
