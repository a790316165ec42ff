#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Tells across the whole screen that something on the map has opened.
class DungeonSelectMapOpenCutIn final : public QelComponent
{
public:
    enum class Mode
    {
        Normal,
        Hardcore
    };

    Routine Play(Mode mode);
    void PlaySimple(Mode mode);
    float GetAnimTime() const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }
    static void PlaySe(Mode mode);

    Handle<ClipPlayer> _animation; // "Default"
};

} // namespace App
