#pragma once
#include "engine/camera/VirtualCamera.hpp"

namespace Engine
{

// Looks with all the cameras on its children at once, each as much as its weight says.
class MixingCamera final : public VirtualCamera
{
public:
    std::vector<float> Weights; // in the children's order; missing ones are 0

    View Look() override;

private:
    void Bind(SceneFields& fields) override;
};

} // namespace Engine
