#include "book/replay/ScenarioList.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(ScenarioList)

void ScenarioList::Initialize(
    Handle<Canvas>, std::vector<Handle<SceneObject>>, ItemType type, Callback<void(FinishType)> callback)
{
    _type = type;
    _callback = std::move(callback);
}

void ScenarioList::OnTapBack() { _callback(FinishType::Normal); }

} // namespace App
