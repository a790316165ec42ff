#include "kit/tutorial/TutorialManager.hpp"

#include "assets/AssetManager.hpp"
#include "core/Message.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "dialogs/TextEditDialogContent.hpp"
#include "engine/Template.hpp"
#include "hub/HubHooks.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/marks/SequentialSpriteList.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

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

Routine TutorialManager::ShowImage(MstTutorialTypeEnum type)
{
    if (GetDataType(type) != MstTutorialDataTypeEnum::Image)
        co_return;
    const auto pages = AssetManager::Instance()->Load<Template>("tutorial/" + GetDataPath(type));
    co_yield pages;
    if (!pages->IsError())
    {
        AppPrefs::SetPlayedTutorial(type);
        const Handle<SceneObject> list = Instantiate(pages->Result());
        const auto sprites = list->Get<SequentialSpriteList>()->GetSprites();
        list->Destroy();
        co_yield ImageDialogContent::Show({}, {.Sprites = sprites});
    }
    pages->Unload();
}

Routine TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum sceneType, MstTutorialTypeEnum type)
{
    if (HubHooks::GetNeedTutorial(sceneType, 0) == type)
        co_yield ShowImage(type);
}

Routine TutorialManager::ShowRectBlock(Handle<AppButton> button)
{
    const Answer<bool> isTapped;
    const Handle<SceneObject> frame = Instantiate(Template::Find("kit/FocusFrame"), button->GetSceneObject());
    UIUtil::AddListener(button, {frame, [isTapped] { *isTapped = true; }});
    while (frame && !*isTapped)
        co_yield Frame();
    if (frame)
        frame->Destroy();
}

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
