#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// How well something suits what is recommended.
enum class StatusType
{
    None,
    Up01,
    Up02,
    Down01,
    Down02
};

// One or two arrows that say so, beside an element or a kind of weapon.
struct StatusArrows
{
    void Bind(SceneFields& fields);
    void Show(StatusType type) const;

private:
    Handle<SceneObject> _statusRoot, _statusUp01, _statusUp02, _statusDown01, _statusDown02;
};

} // namespace App
