#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// The player's own tags, to be written anew. The dialog stays open until the server has taken them.
class HashTagEditDialogContent final : public DialogContent
{
public:
    static Routine Edit(Callback<void()> onComplete);

    void Setup(Dialog* parentDialog) override;
    void Initialize(Callback<void()> onComplete) { _onComplete = std::move(onComplete); }
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_inputFields, _editButtons, _conditionText)); }
    Routine Send();

    std::vector<Handle<InputField>> _inputFields;
    std::vector<Handle<AppButton>> _editButtons; // each leads into its field
    Handle<Label> _conditionText;
    Callback<void()> _onComplete;
};

} // namespace App
