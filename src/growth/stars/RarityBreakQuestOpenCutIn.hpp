#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Says over the whole screen what has just been sewn on.
class RarityBreakQuestOpenCutIn final : public QelComponent
{
public:
    Routine Play(std::string text);

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _animation; // "Default"
    Handle<Label> _cutInText, _cutInEffectText;
};

} // namespace App
