#pragma once
#include "engine/post/LensDistortion.hpp"

namespace App
{

using namespace Engine;

// Leads the lens distortion of the Volume beside it by fields of its own, so that clips can move them together.
class DramaVolumeProfileController final : public Component
{
public:
    LensDistortionValues LensDistortionParams;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { _lensDistortion = Get<LensDistortion>(); }
    void EachFrame() override;

    Handle<LensDistortion> _lensDistortion;
};

} // namespace App
