#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Where the stage is seen from.
class DramaCamera final : public DramaPart
{
public:
    DramaInstanceResource& InstanceResource();

    Routine CreateFocusCameras(std::vector<Ref<const DramaCommandCamera>> /*commands*/) { return {}; }
    Routine UpdateCamera(Ref<const DramaCommandCamera> /*command*/, bool /*forceSkip*/) { return {}; }
    Vector3 GetPreCommandCameraPosition() const { return {}; }
    std::shared_ptr<const Picture> GeRenderTexture() { return {}; } // what it sees, for a canvas

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_cameraParent)); }

    Handle<SceneObject> _cameraParent;
    std::optional<DramaInstanceResource> _cameras;
};

} // namespace App
