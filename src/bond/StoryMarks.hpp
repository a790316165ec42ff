#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

// What is special about a talk with somebody.
struct StoryMarks
{
    Handle<SceneObject> Another; // it opens only by the town's other answer
    Handle<SceneObject> KeyChara; // they lead the way in that town

    void Show(int64_t worldLayerId, int64_t charaId, int64_t dramaSceneId) const;
    void Bind(SceneFields& fields) { fields.Bind(NAMED(Another, KeyChara)); }
};

} // namespace App
