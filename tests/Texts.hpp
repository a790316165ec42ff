#pragma once
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/ui/Label.hpp"

#include <string>

// What the label of that name says, below an object or a widget.
inline const std::string& TextOf(const Engine::SceneObject* object, std::string_view label)
{
    return App::FindObjectInChildren(const_cast<Engine::SceneObject*>(object), label)->Get<Engine::Label>()->Text;
}
inline const std::string& TextOf(const Engine::Component* widget, std::string_view label)
{
    return TextOf(widget->GetSceneObject(), label);
}
