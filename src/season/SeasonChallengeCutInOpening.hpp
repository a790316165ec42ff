#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A new season has begun: season/CutInOpening.json
class SeasonChallengeCutInOpening final : public QelComponent
{
public:
    static Routine Show(Handle<SceneObject> parent);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _text, _effText)); }

    Handle<ClipPlayer> _animation; // "Default"
    Handle<Label> _text, _effText; // the same twice: the second one shines
};

} // namespace App
