#pragma once
#include "drama/stage/DramaPart.hpp"

#include <map>
#include <memory>

namespace App
{

// Panels that slide in, one on each side. What a panel can show stands on its template: a DramaCutInImage, -Text or
// -Talk.
class DramaCutIn final : public DramaPart
{
public:
    DramaPrefabResource PrefabResource{DramaResourceType::CutInPrefab};
    DramaSimpleResource TextureResource{DramaResourceType::CutInImage}; // keeps them in memory

    Routine UpdateDramaCutIn(Ref<const DramaCommandCutIn> command, bool forceSkip);
    Routine ForceHide(bool immediately) override;
    void Clean() override { _infos.clear(); }

private:
    class CutInInfo;
    using PositionType = DramaCommandCutIn::PositionType;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rootTransform)); }
    Routine ShowCutIn(Ref<const DramaCommandCutIn> command, bool forceSkip);
    Routine HideCutIn(PositionType position, bool forceSkip);
    Handle<CutInInfo> Find(PositionType position) const;

    Handle<SceneObject> _rootTransform;
    std::map<PositionType, std::shared_ptr<CutInInfo>> _infos;
};

} // namespace App
