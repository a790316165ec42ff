/*
 * Decides which virtual camera sees the stage and how the view moves. CreateFocusCameras fills a
 * map from layer and position to a camera, and UpdateCamera then turns each command into a shake,
 * an impact or a change of camera, together with the depth of field. A change means that Show
 * leaves one camera object active, with the blend already set on the brain. Clean goes back to the
 * initial camera and empties the map, so the focus cameras must be made again after it.
 */
#include "drama/place/DramaCamera.hpp"

#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaDepthOfField.hpp"
#include "engine/draw/RenderSetting.hpp"
#include "engine/draw/Window.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCamera)

namespace
{

// Each step doubles the one before. Any other value gives 0, at which ImpactCamera does nothing
// and ShakeCamera sets a noise gain of 0.
float GainOf(DramaCommandCamera::ShakeAmplitude amplitude)
{
    using Amplitude = DramaCommandCamera::ShakeAmplitude;
    switch (amplitude)
    {
    case Amplitude::Small: return 1;
    case Amplitude::Normal: return 2;
    case Amplitude::Big: return 4;
    default: return 0;
    }
}

} // namespace

void DramaCamera::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_brain, _initVirtualCamera, _subCameraTop, _charaBaseCameras));
    fields.BindOptional(NAMED(_impulseVelocity, _impulseSeconds, _shakeSpeed));
}

void DramaCamera::UpdateOwn()
{
    const auto drama = DramaSystem::Instance();
    if (const auto places = drama ? drama->DramaPosition() : nullptr; places && _brain)
        places->MakeWay(_brain->GetTransform()->Position());
}

DramaInstanceResource& DramaCamera::InstanceResource()
{
    // Made on first use, because _subCameraTop is bound only after construction. GetCamera reads
    // the field itself and finds no camera by its id until this has been called.
    if (!_instanceResource)
        _instanceResource.emplace(DramaResourceType::Camera, _subCameraTop);
    return *_instanceResource;
}

Routine DramaCamera::CreateFocusCameras(std::vector<Ref<const DramaCommandCamera>> commands)
{
    const auto drama = DramaSystem::Instance();
    const auto places = drama ? drama->DramaPosition() : nullptr;
    if (!places)
        co_return;
    for (const auto& command : commands)
    {
        const auto [layer, position] = std::pair(command->Layer, command->Position);
        const auto base = size_t(layer) < _charaBaseCameras.size() ? _charaBaseCameras[size_t(layer)] : nullptr;
        // A pair that is already in the map is passed over, so commands that name the same place
        // share one camera and cost no further frame.
        if (command->Type != DramaCommandCamera::CameraType::CharacterCamera || !base
            || _charaFocusCameras.contains({layer, position}))
            continue;
        const auto centre = places->GetPosition(layer, LayerPositionType::Center);
        const auto place = places->GetPosition(layer, position);
        if (!centre || !place)
            continue;
        SceneObject* camera = SceneObject::Assemble(
            [&]
            {
                SceneObject* copy = Instantiate(base, _subCameraTop);
                // Stays off until Show picks it.
                copy->SetActive(false);
                return copy;
            });
        camera->Name = "VCamera_" + std::string(NameOf(layer)) + "_" + std::string(NameOf(position));
        Transform* at = camera->GetTransform();
        // The base looks at the middle, so its copy moves by as much as the place lies from there.
        // With the centre at x 2, the place at x 5 and the base at local x 1, the copy gets local
        // x 4.
        at->SetLocalPosition(
            at->LocalPosition() + place->GetTransform()->Position() - centre->GetTransform()->Position());
        _charaFocusCameras[{layer, position}] = camera->Get<VirtualCamera>();
        co_yield Frame{};
    }
}

Routine DramaCamera::UpdateCamera(Ref<const DramaCommandCamera> command, bool forceSkip)
{
    using Control = DramaCommandCamera::ControlType;
    // Kept for every kind of command, since GetPreCommandCameraPosition goes by the layer and
    // position of the last one, whatever it did.
    _preCommand = command;
    std::vector<Routine> works;
    if (command->Control == Control::Shake)
        ShakeCamera(command->Amplitude);
    else if (command->Control == Control::Impact && !forceSkip)
        works.push_back(ImpactCamera(command->Amplitude));
    else if (const auto target = command->Control == Control::ChangeCamera ? GetCamera(*command) : nullptr)
        works.push_back(ChangeCamera(target, command->BlendSec, forceSkip));
    works.push_back(UpdateDoF(command, forceSkip));
    co_yield Zip(std::move(works));
}

// ---- which camera

Handle<VirtualCamera> DramaCamera::GetCamera(const DramaCommandCamera& command) const
{
    if (command.Type != DramaCommandCamera::CameraType::FixedCamera)
        return GetCharaFocusCamera(command.Layer, command.Position);
    const auto camera = _instanceResource ? _instanceResource->Get(command.CameraId) : nullptr;
    return camera ? camera->Get<VirtualCamera>() : nullptr;
}

Handle<VirtualCamera> DramaCamera::GetCharaFocusCamera(LayerType layer, LayerPositionType position) const
{
    const auto found = _charaFocusCameras.find({layer, position});
    return found == _charaFocusCameras.end() ? nullptr : found->second;
}

std::vector<Handle<VirtualCamera>> DramaCamera::GetAllCameras()
{
    return _subCameraTop ? _subCameraTop->GetAllInChildren<VirtualCamera>(true) : std::vector<Handle<VirtualCamera>>();
}

void DramaCamera::Show(Handle<VirtualCamera> camera)
{
    for (const auto& other : GetAllCameras())
        other->GetSceneObject()->SetActive(other == camera);
    // Handled apart from the others, as it needn't stand below _subCameraTop. A null camera would
    // switch this one off as well.
    if (_initVirtualCamera)
        _initVirtualCamera->GetSceneObject()->SetActive(_initVirtualCamera == camera);
}

Vector3 DramaCamera::GetPreCommandCameraPosition() const
{
    const auto focus = _preCommand ? GetCharaFocusCamera(_preCommand->Layer, _preCommand->Position) : nullptr;
    if (focus)
        return focus->GetTransform()->Position();
    return _brain ? _brain->GetTransform()->Position() : Vector3();
}

std::shared_ptr<const Picture> DramaCamera::GeRenderTexture()
{
    const auto camera = _brain ? _brain->Get<Camera>() : nullptr;
    if (!camera)
        return nullptr;
    if (!camera->Target)
    {
        // The target is made once and keeps its size when the window changes later. A window 1920
        // wide gives 1920 by 960.
        const int width = int(Window::Size().X);
        camera->Target = std::make_shared<DrawTarget>(width, width / 2, RenderSetting::Samples);
        camera->SetEnabled(true);
    }
    return camera->Target->Show();
}

// ---- what a command does

Routine DramaCamera::ChangeCamera(Handle<VirtualCamera> target, float blendSec, bool forceSkip)
{
    // Must be set before Show, so that the switch already finds the right length. When skipping, 0
    // seconds make it a cut.
    if (_brain)
        _brain->DefaultBlend = {.Way = Ease::InOutSine, .Seconds = forceSkip ? 0 : blendSec};
    Show(target);
    if (!forceSkip)
        co_yield Seconds{blendSec};
}

Routine DramaCamera::ImpactCamera(DramaCommandCamera::ShakeAmplitude amplitude)
{
    const float gain = GainOf(amplitude);
    if (gain == 0 || !_brain)
        co_return;
    _brain->Push(_impulseVelocity * gain, _impulseSeconds);
    co_yield Seconds{_impulseSeconds};
}

void DramaCamera::ShakeCamera(DramaCommandCamera::ShakeAmplitude amplitude)
{
    // Sets all of them and not only the one in view, so that the trembling goes on after a change
    // to another.
    for (const auto& camera : GetAllCameras())
    {
        camera->NoiseGain = GainOf(amplitude);
        camera->NoiseSpeed = _shakeSpeed;
    }
}

Routine DramaCamera::UpdateDoF(Ref<const DramaCommandCamera> command, bool forceSkip)
{
    const auto drama = DramaSystem::Instance();
    if (const auto depthOfField = drama ? drama->DramaDepthOfField() : nullptr)
        co_yield depthOfField->SetDoF(command->FocusLayer, command->FocusPosition, command->Focus, command->DoF,
            forceSkip ? 0 : command->BlendSec);
}

void DramaCamera::Clean()
{
    // The view gets its camera back before the others are destroyed. Cameras below _subCameraTop
    // that aren't in the map are only switched off.
    Show(_initVirtualCamera);
    for (const auto& [place, camera] : std::exchange(_charaFocusCameras, {}))
        if (camera)
            camera->GetSceneObject()->Destroy();
}

} // namespace App
