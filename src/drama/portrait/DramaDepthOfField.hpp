#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/stage/DramaPosition.hpp"

namespace App
{

// Blurs whoever isn't looked at.
class DramaDepthOfField final : public DramaPart
{
public:
    using FocusType = Shared::DramaDepthOfField::FocusType;
    using DoFType = Shared::DramaDepthOfField::DoFType;

    Routine SetDoF(DramaPosition::LayerType /*layer*/, DramaPosition::LayerPositionType /*position*/,
        FocusType /*focusType*/, DoFType /*dofType*/, float /*duration*/)
    {
        return {};
    }
};

} // namespace App
