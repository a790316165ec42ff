#pragma once
#include "engine/Clip.hpp"
#include "engine/Template.hpp"

#include <string>

// A tree of objects and a clip as their content files would have them.
inline Shared::Ref<const Engine::Template> ParseTemplate(const std::string& tree)
{
    using Shared::Json;
    return Shared::MakeRef<const Engine::Template>(std::make_shared<const Json>(Json::Parse(tree, "test")));
}
inline Shared::Ref<const Engine::Clip> ParseClip(const std::string& clip)
{
    using Shared::Json;
    return Shared::MakeRef<const Engine::Clip>(std::make_shared<const Json>(Json::Parse(clip, "test")));
}
