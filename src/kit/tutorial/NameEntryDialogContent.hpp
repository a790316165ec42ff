#pragma once
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// The hero's name: written into the book in the prologue, and changed in the player's profile. The dialog stays open
// until the server has taken it.
class NameEntryDialogContent final : public DialogContent
{
public:
    enum class Mode
    {
        Prologue, // nobody goes on without a name
        Profile
    };
    static constexpr int MaxNameLength = HeroNameMaxLength;

    static Ref<Dialog::Setting> MakeSetting(Mode mode, Callback<void(std::string heroName)> onDecideName);

    void Setup(Dialog* parentDialog) override;
    void Initialize(Mode mode, Callback<void(std::string heroName)> onDecideName);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void OnValueChanged(std::string text);
    Routine Register();
    static Reply<int32_t> SaveProfile(std::string name);

    Handle<SceneObject> _prologueInfo;
    Handle<Label> _conditionText;
    Colour _fitsColor, _tooLongColor; // of that text; a name that is too long will be cut
    Handle<InputField> _nameInputField;
    Callback<void(std::string)> _onDecideName;
    Mode _mode = Mode::Prologue;
};

} // namespace App
