#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The place where a story happens, the room in it, and the weather.
class DramaBackground final : public DramaPart
{
public:
    DramaPrefabResource BackgroundPrefabResource{DramaResourceType::Background};
    DramaInstanceResource& EnvironmentPrefabResource();

    Routine SetBackground(Ref<const DramaCommandBackground> /*command*/) { return {}; }
    Routine StartEnvironmentEffect(int64_t /*environmentId*/, bool /*forceSkip*/) { return {}; }
    Routine StopEnvironmentEffect(int64_t /*environmentId*/, bool /*forceSkip*/) { return {}; } // 0: all

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_environmentParent)); }

    Handle<SceneObject> _environmentParent;
    std::optional<DramaInstanceResource> _environments;
};

} // namespace App
