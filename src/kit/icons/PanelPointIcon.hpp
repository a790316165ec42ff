#pragma once
#include "kit/icons/CountedFaceIcon.hpp"

namespace App
{

// Points for the panels of one character. The number and the ground are hidden at first.
class PanelPointIcon final : public CountedFaceIcon
{
public:
    void InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId);
    void InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId); // nothing for a missing style
};

} // namespace App
