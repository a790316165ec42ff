/*
 * Copies its own lens distortion values over those of the LensDistortion beside it in each frame,
 * so whatever is set there directly doesn't last.
 */
#include "drama/place/DramaVolumeProfileController.hpp"

namespace App
{

HOVRA_COMPONENT(DramaVolumeProfileController)

void DramaVolumeProfileController::Bind(SceneFields& fields)
{
    auto& [Intensity, XMultiplier, YMultiplier, Center, Scale] = LensDistortionParams;
    fields.BindOptional(NAMED(Intensity, XMultiplier, YMultiplier, Center, Scale));
}

void DramaVolumeProfileController::EachFrame()
{
    if (_lensDistortion)
        static_cast<LensDistortionValues&>(*_lensDistortion) = LensDistortionParams;
}

} // namespace App
