#pragma once
#include "drama/place/DramaPostProcessVolumePlayer.hpp"
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Looks over the whole stage, one at a time: lamplight, under water.
class DramaPostProcessing final : public DramaPart
{
public:
    DramaInstanceResource& InstanceResource();

    Routine StartPost(int64_t postId, bool forceSkip);
    Routine StopPost(bool forceSkip);

    Routine ForceHide(bool immediately) override;
    void Clean() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_postProcessingTop)); }

    Handle<SceneObject> _postProcessingTop;
    std::optional<DramaInstanceResource> _instanceResource;
    Handle<DramaPostProcessVolumePlayer> _currentPlayer; // also one that has ended by itself
};

} // namespace App
