#include "engine/ground/NavigationGround.hpp"

#include "base/Log.hpp"
#include "engine/ground/NavigationObstacle.hpp"
#include "engine/ground/Surface.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

HOVRA_COMPONENT(NavigationGround)

void NavigationGround::Bind(SceneFields& fields) { fields.BindOptional(NAMED(Figures)); }

void NavigationGround::WhenEnabled()
{
    std::vector<NavigationMesh::Source> sources;
    Bounds everywhere{One * -Bounds::Far, One * Bounds::Far};
    for (const auto& floor : GetSceneObject()->GetAllInChildren<Surface>())
        sources.push_back({&floor->GetTriangles(), floor->GetTransform()->World()});
    _mesh = NavigationMesh::Build(
        sources, GetSceneObject()->GetAllInChildren<NavigationObstacle>(true), everywhere, Figures);
    if (!_mesh)
        Shared::Log::Warning("engine", "nobody can walk on ", GetSceneObject()->Name);
}

} // namespace Engine
