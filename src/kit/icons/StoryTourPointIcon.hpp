#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

// What a story tour is paid with: each tour may bring its own picture.
class StoryTourPointIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t storyTourId) { Request(storyTourId); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon)); }
    void Load(int64_t storyTourId) override;

    Handle<Image> _icon;
};

} // namespace App
