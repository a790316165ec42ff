#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Looks over the whole stage: lamplight, under water.
class DramaPostProcessing final : public DramaPart
{
public:
    DramaInstanceResource& InstanceResource();

    Routine StartPost(int64_t /*postId*/, bool /*forceSkip*/) { return {}; }
    Routine StopPost(bool /*forceSkip*/) { return {}; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_volumeParent)); }

    Handle<SceneObject> _volumeParent;
    std::optional<DramaInstanceResource> _volumes;
};

} // namespace App
