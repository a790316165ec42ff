#pragma once
#include "core/QelComponent.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

// How a fight opens: a sequence with a camera of its own and something over the picture. Its marks bring both sides in.
class OpeningCutScene final : public QelComponent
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
    Routine WaitForAnimation(); // then it is hidden; its camera stays
    Routine EndAnimation(); // lets go of the camera
    void SetFinish() { _finish = true; }
    static void OnNotify(Mark mark); // what the mark does to the fight

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Director> _director;
    Handle<SceneObject> _cameraAnimation, _uiRoot;
    bool _finish = false;
};

} // namespace App
