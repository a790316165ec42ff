#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// What comes before the things that were given: a fanfare, or a chest that is opened.
class ResultItemGetPreEffect final : public QelComponent
{
public:
    Routine Play(); // until its clip ends, or says that they may come

private:
    void Bind(SceneFields& fields) override;
    void OnInfo() { _goNext = true; }

    Handle<ClipPlayer> _anim; // "Default", which may call OnInfo
    bool _goNext = false;
};

} // namespace App
