/*
 * Shows the rim's particles and meshes on request and keeps turning the rim towards the active
 * character. Its start collects what is to be switched, then turns it all off.
 */
#include "battle/world/BattleFieldBorder.hpp"

#include "battle/flow/NormalBattleSystem.hpp"

namespace App
{

HOVRA_COMPONENT(BattleFieldBorder)

void BattleFieldBorder::WhenStarted()
{
    _particleSystems = GetSceneObject()->GetAllInChildren<ParticleSystem>(true);
    if (_effectRoot)
        _meshRenderers = _effectRoot->GetAllInChildren<MeshRenderer>(true);
    std::erase_if(_meshRenderers, [this](const auto& mesh) { return mesh->GetSceneObject() == GetSceneObject(); });
    // The flag begins as true so that this first call gets past the check in SetEnable. It has to
    // follow the collecting, or nothing would be turned off.
    SetEnable(false);
}

// What flies already runs out by itself.
void BattleFieldBorder::SetEnable(bool isEnabled)
{
    if (std::exchange(_isEnabled, isEnabled) == isEnabled)
        return;
    for (const auto& particles : _particleSystems)
        isEnabled ? particles->Play() : particles->Stop();
    for (const auto& mesh : _meshRenderers)
        mesh->SetEnabled(isEnabled);
}

void BattleFieldBorder::EachFrame()
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    const Vector3 way = active ? active->GetPosition() - GetTransform()->Position() : Vector3();
    // With nobody active, or somebody exactly in the middle, there is no direction and the last
    // rotation stays.
    if (const Vector3 level(way.X, 0, way.Z); level != Vector3())
        GetTransform()->SetRotation(Quaternion::LookAt(level));
}

} // namespace App
