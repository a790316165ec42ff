#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Ends an account: three pages to read, then the transfer password. The server keeps the account for some days more.
class AccountDeleteDialogContent final : public DialogContent
{
public:
    static Routine ShowAccountDelete(); // the game quits once the account is gone

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    void ShowPage(size_t page); // behind the last explanation the password is asked for
    bool IsExplained() const { return _page == _explanationSteps.size(); }
    void SetDialog(MstMessageTypeEnum title, MstMessageTypeEnum yes);
    Routine Send();
    Routine TellAndQuit(Time deleteTime);

    std::vector<Handle<SceneObject>> _explanationSteps;
    Handle<SceneObject> _inputTop;
    Handle<Label> _explanationDeleteLimitText, _passwordLimitText;
    Handle<InputField> _password;
    size_t _page = 0;
    double _shownSince = 0; // real time
};

} // namespace App
