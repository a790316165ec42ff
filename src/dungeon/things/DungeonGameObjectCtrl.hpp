#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// Gives objects of a map a name for its script.
class DungeonGameObjectCtrl final : public DungeonLabelActor
{
public:
    std::string GUID;
    std::vector<Handle<SceneObject>> ObjectList;
    const std::string& Name() const { return _Name.empty() ? GetSceneObject()->Name : _Name; }

private:
    void Bind(SceneFields& fields) override;
    std::string _Name;
};

} // namespace App
