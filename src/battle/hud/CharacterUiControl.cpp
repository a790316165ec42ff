#include "battle/hud/CharacterUiControl.hpp"

#include "battle/hud/CharacterUi.hpp"
#include "engine/camera/Camera.hpp"

#include <utility>

namespace App
{

HOVRA_COMPONENT(CharacterUiControl)

int CharacterUiControl::CompareCameraDistance(const Entry& a, const Entry& b)
{
    const bool isDead = IsNullOrDead(a.Figure), isOtherDead = IsNullOrDead(b.Figure);
    if (isDead || isOtherDead)
        return int(isDead) - int(isOtherDead);
    const Camera* camera = CharacterUi::WorldCamera();
    if (!camera)
        return 0;
    const Vector3 eye = camera->GetTransform()->Position();
    const auto distance = [eye](const EntityActor& figure)
    {
        const Vector3 way = figure.GetTransform()->Position() - eye;
        return Vector3::Dot(way, way);
    };
    return int(distance(*b.Figure.operator->()) - distance(*a.Figure.operator->()));
}

// Almost equal distances count as equal, which no std::sort stands; from one frame to the next hardly any pair changes.
void CharacterUiControl::EachFrame()
{
    for (size_t i = 1; i < _list.size(); ++i)
        for (size_t at = i; at > 0 && CompareCameraDistance(_list[at - 1], _list[at]) > 0; --at)
            std::swap(_list[at - 1], _list[at]);
    for (size_t i = 0; i < _list.size(); ++i)
        if (SceneObject* group = _list[i].CharacterUi; group && group->SiblingIndex() != int(i))
            group->SetSiblingIndex(int(i));
}

} // namespace App
