#pragma once
#include "engine/Component.hpp"
#include "engine/ground/NavigationMesh.hpp"

namespace Engine
{

// The navigation mesh of a map: built of every Surface below its object when it is shown, there as long as it is.
class NavigationGround final : public Component
{
public:
    NavigationSetting Figures{.Cell = 0.3f}; // a map is large

protected:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override;
    void WhenDisabled() override { _mesh.reset(); }

private:
    std::unique_ptr<NavigationMesh> _mesh;
};

} // namespace Engine
