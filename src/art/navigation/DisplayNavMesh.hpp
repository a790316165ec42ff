#pragma once
#include "core/App.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

// Shows where figures can walk, for whoever builds a map: as areas, or the edges of their triangles.
class DisplayNavMesh final : public MeshRenderer
{
public:
    DisplayNavMesh() { Stands = Kind::Mark; }

    bool IsLineMode = false;

    void MakeMesh(); // of all that can be walked on now
    void SetDisplay(bool isShown) { SetEnabled(isShown); }
    void ToggleDisplay() { SetDisplay(!IsEnabled()); }

protected:
    void Bind(SceneFields& fields) override;
};

} // namespace App
