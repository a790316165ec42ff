#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The two heads of a simple talk.
class DramaCharaIcon final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::CharaIcon};

    void SetDramaChara(const Ref<const DramaCommandCharaIcon>& /*command*/) {}
    void SetCurrentTalkCharId(int64_t /*charaId*/) {} // who speaks is lit
};

} // namespace App
