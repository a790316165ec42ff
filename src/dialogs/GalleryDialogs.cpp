/*
 * Opens a stack of message dialogs and a name entry, and writes what came back into one label.
 * Each message dialog reports its button through OnClick, and the name entry reports through its
 * send action. Both end in Tell, so the label shows the latest answer.
 */
#include "dialogs/DialogManager.hpp"
#include "dialogs/TextEditDialogContent.hpp"

namespace App
{

// Opens dialogs over the scene that shows every widget.
class GalleryDialogs final : public Component
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_answer));
        fields.BindOperations(this, NAMED(&GalleryDialogs::OnTapThree, &GalleryDialogs::OnTapName));
    }

    // One over the other: the last one is answered first.
    void OnTapThree()
    {
        // The order of these calls matters: later dialogs get higher ids, and among dialogs of one
        // type the highest id is on top.
        Open("雨戸", "潮が引くまで、ここで待ちますか？", Dialog::ButtonSetType::YesNo);
        Open("Shutters", "The tide has turned. Whoever is still out there will have to wait until it is gone again.",
            Dialog::ButtonSetType::YesNo);
        Open("Shutters", "Close the shutters.", Dialog::ButtonSetType::Ok);
    }
    void Open(std::string title, std::string message, Dialog::ButtonSetType buttons)
    {
        const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        setting->Title = std::move(title);
        setting->Message = std::move(message);
        setting->ButtonSet = buttons;
        setting->OnClick = {this, [this](Dialog::ButtonType button) { Tell(NameOf(button)); }};
        DialogManager::OpenModeless(setting);
    }

    void OnTapName()
    {
        // The setting is made before its content exists, so the texts and the send action are
        // passed later, in OnSetupName.
        DialogManager::OpenModeless(TextEditDialogContent::MakeSetting("名前", {this, &GalleryDialogs::OnSetupName}));
    }
    void OnSetupName(SceneObject* content)
    {
        content->Get<TextEditDialogContent>()->Initialize({.Message = "どう呼べばいい？ / What shall we call you?",
            .DefaultText = "Tarry",
            .SendAction = {this, [this](std::string name, Ref<TextEditDialogContent::SendData> data)
                {
                    Tell(name);
                    // Nothing is sent anywhere, so the result is filled in and marked finished
                    // within the same call.
                    data->ResCode = 1;
                    data->IsFinish = true;
                }}});
    }
    void Tell(std::string_view answer)
    {
        // The label is optional; without it answers are dropped.
        if (_answer)
            _answer->Text = answer;
    }

    Handle<Label> _answer;
};

HOVRA_COMPONENT(GalleryDialogs)

} // namespace App
