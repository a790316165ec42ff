#pragma once
#include "core/App.hpp"
#include "records/art/anim_event.hpp"

#include <string>

// Files of events, which authoring tools keep beside a clip.
namespace App::AnimEventSaveDataExtensions
{

bool Load(const std::string& path, Ref<AnimEvent::SaveData>& data); // a new one when there is none in the file
bool Save(const AnimEvent::SaveData& data, const std::string& path);

} // namespace App::AnimEventSaveDataExtensions
