#pragma once
#include "core/SingletonComponent.hpp"
#include "dialogs/Dialog.hpp"
#include "engine/Reply.hpp"
#include "net/api/ResCode.hpp"

namespace App
{

// Opens every dialog and says which one takes input. Dialogs stand below the manager, so they outlive the screen that
// opened them.
class DialogManager final : public SingletonComponent<DialogManager>
{
public:
    static constexpr int64_t InvalidDialogId = -1;

    static Routine OpenModal(Ref<Dialog::Setting> setting); // ends when the dialog has closed
    // The same, and tells which button closed it: none when something else did.
    static Reply<Dialog::ButtonType> Ask(Ref<Dialog::Setting> setting);
    // What a command came to; nothing is said of a success.
    static Routine TellFailure(int32_t resCode, bool addResCode = false);
    template <class Response>
    static Routine TellFailure(const Ref<Response>& answer, bool addResCode = false)
    {
        return TellFailure(CodeOf(answer), addResCode);
    }
    static void OpenModeless(Ref<Dialog::Setting> setting);
    static Routine OpenErrorModal(std::string message);
    static Routine OpenNotice(std::string title, std::string message); // without a title there is no header
    // Whether the player said yes.
    static Reply<bool> OpenQuestion(std::string title, std::string message,
        Dialog::CancelOperationType cancel = Dialog::CancelOperationType::Default);

    // An error that can be tried again; the other button leads to the title. None when the dialog was taken away.
    static Reply<std::optional<bool>> OpenRetryQuestion(std::string message, bool canRetry = true);

    // The newest one; those of the system come first.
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
