#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

// A sequence that the fight waits for, with something over the whole picture.
class BattleCutScene : public QelComponent
{
public:
    void SetFinish() { _finish = true; } // it is over, whatever else still moves

protected:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_director, _uiRoot)); }
    bool IsPlaying() const { return _director && _director->IsPlaying() && !_finish; }

    Handle<Director> _director;
    Handle<SceneObject> _uiRoot;

private:
    bool _finish = false;
};

} // namespace App
