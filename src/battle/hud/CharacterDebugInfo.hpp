#pragma once
#include "battle/hud/CharacterUi.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Any text over somebody, for whoever works on a fight. It stays until something else is said.
class CharacterDebugInfo final : public CharacterUi
{
public:
    void Initialize(App::EntityActor* entityActor) { CharacterUi::Initialize(entityActor, {0, 1, 0}); }
    void AddText(const std::string& text) { _str += text; } // to whatever else is said in this frame

private:
    void Bind(SceneFields& fields) override;
    void LateUpdateSelf() override;

    Handle<Label> _text;
    std::string _str;
};

} // namespace App
