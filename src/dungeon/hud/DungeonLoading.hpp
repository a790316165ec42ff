#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// On the loading screen: where the crew is going. A dungeon without a summary has a layout of its own.
class DungeonLoading final : public QelComponent
{
public:
    static constexpr const char* TemplatePath = "dungeon/Loading";

    void Setup(int64_t layerId, int64_t questId, int64_t dungeonId, float depth);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _nullText, _depthRoot;
    Handle<Label> _layerName, _dungeonName, _dungeonSummary, _dungeonDepth;
    Handle<SceneObject> _nullTextEmpty, _depthEmptyRoot;
    Handle<Label> _layerNameEmptyText, _dungeonNameEmptyText, _dungeonDepthEmptyText;
};

} // namespace App
