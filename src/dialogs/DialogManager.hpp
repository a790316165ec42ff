#pragma once
#include "core/SingletonComponent.hpp"
#include "dialogs/Dialog.hpp"
#include "net/api/ResCode.hpp"

namespace App
{

// Opens every dialog and says which one takes input. Dialogs stand below the manager, so they outlive the screen that
// opened them.
class DialogManager final : public SingletonComponent<DialogManager>
{
public:
    static constexpr int64_t InvalidDialogId = -1;

    // Ends when the dialog has closed; the answer comes through the setting's callbacks.
    static Routine OpenModal(Ref<Dialog::Setting> setting);
    // The same, and tells which button closed it: none when something else did.
    static Routine Ask(Ref<Dialog::Setting> setting, Answer<Dialog::ButtonType> pressed);
    // What a command came to; nothing is said of a success.
    static Routine TellFailure(int32_t resCode, bool addResCode = false);
    template <class Response>
    static Routine TellFailure(const Ref<Response>& answer)
    {
        return TellFailure(CodeOf(answer));
    }
    static void OpenModeless(Ref<Dialog::Setting> setting);
    static Routine OpenErrorModal(std::string message);
    static Routine OpenNotice(std::string title, std::string message); // without a title there is no header
    static Routine OpenQuestion(std::string title, std::string message, Callback<void(bool isYes)> callback,
        Dialog::CancelOperationType cancel = Dialog::CancelOperationType::Default);

    // An error that can be tried again; the other button leads to the title. Nobody is told when the dialog was taken
    // away.
    static Routine OpenRetryQuestion(std::string message, Callback<void(bool isRetry)> callback, bool canRetry = true);

    // The newest one; those of the system come first, those on their way out last.
    static int64_t GetTopDialogId();
    static bool IsTopDialog(int64_t dialogId) { return dialogId != InvalidDialogId && dialogId == GetTopDialogId(); }
    static bool IsOpenDialog() { return GetTopDialogId() != InvalidDialogId; }
    static bool IsExistSystemDialog();
    static Handle<Dialog> GetDialog(int64_t dialogId);

    static void ForceDestroy(Handle<Dialog> dialog);
    static void EmergencyDestroyAll();

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override { Scene::KeepForever(GetSceneObject()); }
    Handle<Dialog> CreateDialog(Ref<Dialog::Setting> setting);
    void DestroyDialog(Handle<Dialog> dialog);

    Handle<SceneObject> _dialogRoot;
    Ref<const Template> _systemDialog, _commonDialog;
    std::vector<Handle<Dialog>> _dialogs; // in the order of their opening
    int64_t _createDialogId = 0;
};

} // namespace App
