#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/stage/DramaPosition.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/Template.hpp"

namespace App
{

// Where the stage is seen from: by cameras of their own, or by those that look at a place where somebody stands.
class DramaCamera final : public DramaPart
{
public:
    using LayerType = DramaPosition::LayerType;
    using LayerPositionType = DramaPosition::LayerPositionType;

    DramaInstanceResource& InstanceResource(); // the cameras of their own

    // Makes a camera for each place that these name, one a frame, before the story begins.
    Routine CreateFocusCameras(std::vector<Ref<const DramaCommandCamera>> commands);
    Routine UpdateCamera(Ref<const DramaCommandCamera> command, bool forceSkip);
    Vector3 GetPreCommandCameraPosition() const; // of the camera that looks where the last command said
    std::shared_ptr<const Picture> GeRenderTexture(); // what it sees, for a canvas; from now on it draws

    void Clean() override;

private:
    void Bind(SceneFields& fields) override;
    void OnStart() override { OnUpdate.Add({this, &DramaCamera::UpdateOwn}); }
    void UpdateOwn();

    Handle<VirtualCamera> GetCamera(const DramaCommandCamera& command) const;
    Handle<VirtualCamera> GetCharaFocusCamera(LayerType layer, LayerPositionType position) const;
    std::vector<Handle<VirtualCamera>> GetAllCameras();
    void Show(Handle<VirtualCamera> camera); // and no other one

    Routine ChangeCamera(Handle<VirtualCamera> target, float blendSec, bool forceSkip);
    Routine ImpactCamera(DramaCommandCamera::ShakeAmplitude amplitude);
    void ShakeCamera(DramaCommandCamera::ShakeAmplitude amplitude);
    static Routine UpdateDoF(Ref<const DramaCommandCamera> command, bool forceSkip);

    Handle<CameraRig> _brain;
    Handle<VirtualCamera> _initVirtualCamera; // until the first change
    Handle<SceneObject> _subCameraTop; // all others stand below
    std::vector<Ref<const Template>> _charaBaseCameras; // one a layer: it looks at the middle
    Vector3 _impulseVelocity{0, 1, 0};
    float _impulseSeconds = 0.5f;
    float _shakeSpeed = 8; // of the trembling

    std::map<std::pair<LayerType, LayerPositionType>, Handle<VirtualCamera>> _charaFocusCameras;
    Ref<const DramaCommandCamera> _preCommand;
    std::optional<DramaInstanceResource> _instanceResource;
};

} // namespace App
