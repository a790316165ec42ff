#pragma once
#include "drama/file/DramaCommands.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// How a panel comes to its side, waits there and leaves. Its clips are called "L_In", "L_Loop", "L_Out", "R_In" …
class DramaCutInAnimation final : public Component
{
public:
    Routine Show(DramaCommandCutIn::PositionType position, bool forceSkip);
    Routine Hide(); // only one that has come, too

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_animation));
        fields.BindOptional(NAMED(_fadeOutBlendTime));
    }

    Handle<ClipPlayer> _animation;
    float _fadeOutBlendTime = 0.2f;
    std::string _side; // from which it came
};

} // namespace App
