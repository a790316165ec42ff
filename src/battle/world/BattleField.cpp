/*
 * Fits the ground of a fight into the running battle and keeps figures inside its circle. On its
 * start it registers with BattleCore, hands over its backdrop, shifts the scenes by the core's
 * offset and turns the enemies' places towards the side of the encounter. After that it lights the
 * border each frame according to where the active character is, and answers questions about
 * positions.
 */
#include "battle/world/BattleField.hpp"

#include "battle/flow/NormalBattleSystem.hpp"

namespace App
{

HOVRA_COMPONENT(BattleField)

float GetDegrees(BattleConstants::EncountDirection direction)
{
    switch (direction)
    {
    case BattleConstants::EncountDirection::Down: return 180;
    case BattleConstants::EncountDirection::Left: return -90;
    case BattleConstants::EncountDirection::Right: return 90;
    default: return 0;
    }
}

void BattleField::WhenStarted()
{
    const auto core = BattleCore::Instance();
    if (!core)
        return; // looked at without a fight
    core->Field = this;
    if (!_backdrop.empty())
        core->SetBackdrop(_backdrop, _sky);
    // Only the roots move, since their children follow them. Roots with a rect are laid out on the
    // screen and stay.
    if (core->Offset() != Vector3()) // below a dungeon: the places of the figures and all views go along
        for (const Scene* scene : {GetSceneObject()->GetScene(), core->GetSceneObject()->GetScene()})
            for (SceneObject* root : scene->Roots())
                if (!root->GetRect())
                    root->GetTransform()->SetPosition(root->GetTransform()->Position() + core->Offset());
    if (_spawnPosRoot)
    {
        Transform* root = _spawnPosRoot->GetTransform();
        // The turn is put before the authored rotation, so it adds to that instead of replacing
        // it: Right gives 90 degrees more around the vertical.
        root->SetLocalRotation(
            Quaternion::AngleAxis(GetDegrees(core->Setting->EncountDirection), Up) * root->LocalRotation());
    }
}

void BattleField::EachFrame()
{
    constexpr float Near = 1; // metres from the rim
    if (const CharacterActor* active = NormalBattleSystem::ActiveCharacter(); active && _border)
    {
        const Vector3 middle = GetTransform()->LocalPosition();
        const float away = (active->GetPosition() - Vector3(middle.X, 0, middle.Z)).Length();
        // With a radius of 12.5 the border lights up beyond 11.5 metres, and only while the
        // character is moving.
        _border->SetEnable(away > Radius - Near && active->IsMoveState());
    }
}

Vector3 BattleField::GetColosetPosition(Vector3 position, float room) const
{
    const Vector3 middle = GetTransform()->Position();
    const Vector3 way(position.X - middle.X, 0, position.Z - middle.Z);
    const float length = way.Length(), most = std::max(Radius - room, 0.0f);
    // Beyond the limit the way is shortened: with room 2.5 the limit is 10, so a point 20 away is
    // halved back to 10. Length is above zero there, as the limit is never negative. Either way
    // the result lies at the ground's height.
    return length <= most ? Vector3(position.X, middle.Y, position.Z) : middle + way * (most / length);
}

SceneObject* BattleField::GetSpawnPos(int32_t index) const
{
    return index >= 0 && size_t(index) < _spawnPos.size() ? _spawnPos[size_t(index)] : nullptr;
}

} // namespace App
