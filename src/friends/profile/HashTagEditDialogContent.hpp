#pragma once
#include "engine/ui/InputField.hpp"
#include "friends/profile/HashTagDialogContent.hpp"

namespace App
{

// The player's own tags, to be written anew.
class HashTagEditDialogContent final : public HashTagDialogContent
{
public:
    static Routine Edit(Callback<void()> onComplete);
    void Initialize(Callback<void()> onComplete);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_inputFields, _editButtons, _conditionText)); }
    List<Text> GetChosen() const override;

    std::vector<Handle<InputField>> _inputFields;
    std::vector<Handle<AppButton>> _editButtons; // each leads into its field
    Handle<Label> _conditionText;
};

} // namespace App
