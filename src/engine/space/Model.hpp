#pragma once
#include "engine/MakesObjects.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace Engine
{

// Shows a model of look/models.json: {"Model": {"Shape": "person/Tarry"}}. Its joints are objects below this one, found
// and moved by their names; a child of the same name takes a joint's place, with whatever hangs on it:
//   "children": [{"name": "RightHand", "children": [{"name": "Sword", "Model": {"Shape": "weapon/sword"}}]}]
class Model final : public MeshRenderer, public MakesObjects
{
public:
    std::string Shape;

    void SetShape(std::string shape);
    void Prepare() override; // makes the joints; it happens by itself

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Prepare(); }
};

} // namespace Engine
