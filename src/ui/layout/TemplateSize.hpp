#pragma once
#include "core/App.hpp"
#include "engine/Template.hpp"

namespace App
{

// How large a copy of the template would be below that parent.
Vector2 TemplateSize(const Ref<const Template>& source, SceneObject* parent);

} // namespace App
