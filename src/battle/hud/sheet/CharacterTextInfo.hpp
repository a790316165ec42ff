#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A balloon that says more; a tap takes it away.
class CharacterTextInfo final : public QelComponent
{
public:
    void Open(const std::string& text);
    void Close();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_buttonClose, _text, _clipPlayer)); }
    void WhenCreated() override;

    Handle<AppButton> _buttonClose;
    Handle<Label> _text;
    Handle<ClipPlayer> _clipPlayer; // "In" and "Out"
    bool _isOpen = false;
};

} // namespace App
