#include "title/tutorial/TutorialManager.hpp"

#include "core/Message.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/TextEditDialogContent.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

namespace
{

constexpr int MaxNameLength = 6;

Routine SaveNameEntry(std::string name, Ref<TextEditDialogContent::SendData> data)
{
    ProtocolUpdatePrologueStepRequest request;
    request.Step = Hub()->User().Profile->PrologueStep; // stays where it is
    request.ActionLog = MstPrologueActionLogEnum::Quest06_2;
    request.HeroName = Text(name);
    const Answer<Ref<ProtocolUpdatePrologueStepResponse>> answer;
    co_yield Hub<AccountCommands>()->SendPrologueStep(std::move(request), answer);
    data->ResCode = *answer ? (*answer)->ResCode : -2;
    data->IsFinish = true;
}

} // namespace

Routine TutorialManager::UpdateNameEntry(Callback<void(std::string)> onDecideName)
{
    if (!IsPrologueFinish(&Hub()->User()))
    {
        const auto onSetup = [](SceneObject* object)
        {
            object->Get<TextEditDialogContent>()->Initialize({.DefaultText = Hub<Belongings>()->GetHeroName(),
                .MaxTextNum = MaxNameLength,
                .SendAction = {Always, [](std::string name, Ref<TextEditDialogContent::SendData> data)
                    { DialogManager::Instance()->Run(SaveNameEntry(std::move(name), std::move(data))); }}});
        };
        const auto setting =
            TextEditDialogContent::MakeSetting(Message::Get(MstMessageTypeEnum::TitleNameEntry), {Always, onSetup});
        setting->CancelOperationType = Dialog::CancelOperationType::IgnoreAll;
        setting->ButtonSet = Dialog::ButtonSetType::Ok; // nobody goes on without a name
        setting->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Register);
        co_yield DialogManager::OpenModal(setting);
    }
    onDecideName(Hub<Belongings>()->GetHeroName());
}

} // namespace App
