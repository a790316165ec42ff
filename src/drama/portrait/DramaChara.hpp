#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/stage/DramaPosition.hpp"

namespace App
{

// The people on the stage.
class DramaChara final : public DramaPart
{
public:
    class CharaHandler;

    DramaPrefabResource Resource{DramaResourceType::Chara};

    void SetDramaChara(const Ref<const DramaCommandChara>& /*command*/) {}
    Handle<CharaHandler> GetCharacter(DramaPosition::LayerType /*layer*/, DramaPosition::LayerPositionType /*position*/)
    {
        return {};
    }
    Routine SetVisibilityKneeUps(bool /*isActive*/) { return {}; } // all but the heads
};

} // namespace App
