#pragma once
#include "core/QelComponent.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// The last word before a door opens, or why it doesn't.
class DestinyChoiceCautionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(std::string confirmMessage);
    void InitializeAlreadySelected(std::string message);

    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message, _messageAlreadySelected, _caution)); }

    Handle<Label> _message, _messageAlreadySelected;
    Handle<SceneObject> _caution;
};

} // namespace App
