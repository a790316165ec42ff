#pragma once
#include "battle/productions/BattleCutScene.hpp"

namespace App
{

// How a fight opens, with a camera of its own. Its marks bring both sides in.
class OpeningCutScene final : public BattleCutScene
{
public:
    enum class Mark : int32_t
    {
        Finish, // it is over, whatever else still moves
        Enemies,
        Party, // with a word from one of them
        Order // of turns
    };

    void Initialize(); // gives camera and overlay to the battle
    Routine WaitForAnimation(); // then it is hidden
    void Hide(); // its camera stays
    Routine EndAnimation(); // lets go of the camera
    static void OnNotify(Mark mark); // what the mark does to the fight

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _cameraAnimation;
};

} // namespace App
