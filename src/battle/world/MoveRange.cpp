/*
 * Shows how far the acting figure may walk. SetMoveRange places and scales the range and rebuilds
 * the outline, while user input events switch the outline on and off.
 */
#include "battle/world/MoveRange.hpp"

#include "battle/BattleNews.hpp"
#include "battle/world/BattleField.hpp"
#include "core/util/SceneObjectExtensions.hpp"

namespace App
{

HOVRA_COMPONENT(MoveRange)

void MoveRange::Bind(SceneFields& fields) { fields.Bind(NAMED(_range, _mark)); }

void MoveRange::WhenCreated()
{
    SetMoveRange({}, nullptr);
    Show(false);
    BattleNews::OnUserInput.Add({this, &MoveRange::Show});
}

void MoveRange::Show(bool isShown) { SetSceneObjectActive(_mark, isShown); }

void MoveRange::SetMoveRange(Vector3 position, const EntityStatus* status)
{
    const float range = status ? status->GetMove() : 0;
    GetTransform()->SetLocalPosition({position.X, GetTransform()->LocalPosition().Y, position.Z}); // on its field
    // The range is a radius and the object is one metre wide, so a range of 4 needs a scale of 8.
    _range->GetTransform()->SetLocalScale({2 * range, 1, 2 * range});
    // Seen from this position, the far edge of the field is position.Length() + Radius away. A
    // range that reaches it would put the circle around the whole field, so the outline gets a
    // radius of 0 instead.
    _mark->Radius = range < position.Length() + BattleField::Radius ? range : 0;
    _mark->Build();
}

} // namespace App
