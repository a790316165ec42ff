#include "dialogs/ErrorHandler.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ErrorHandler)

namespace
{

// The errors that the question is about: those of the gravest kind.
ErrorManager::Errors GetGravest(const ErrorManager::Controller& controller)
{
    for (auto errors : {controller.GetErrors<INetworkError>(), controller.GetErrors<IDownloadError>(),
             controller.GetErrors<IWebApiError>(), controller.GetErrors<IAssetLoadError>()})
        if (!errors.empty())
            return errors;
    return controller.Errors;
}

std::string GetErrorMessageWithErrorCode(MstMessageTypeEnum id, int64_t code)
{
    return Message::Get(id) + "\n(S" + std::to_string(code) + ")";
}

std::string GetMessage(IError* error)
{
    if (dynamic_cast<INetworkError*>(error))
        return GetErrorMessageWithErrorCode(MstMessageTypeEnum::MsgNetworkErrorAsk, error->ErrorId());
    if (dynamic_cast<IDownloadError*>(error))
        return GetErrorMessageWithErrorCode(MstMessageTypeEnum::MsgDownloadErrorAsk, error->ErrorId());
    if (dynamic_cast<IWebApiError*>(error))
        return Message::Get(MstMessageTypeEnum::MsgWebApiErrorAsk);
    if (dynamic_cast<IAssetLoadError*>(error))
        return Message::Get(MstMessageTypeEnum::MsgLoadErrorAsk);
    return Message::GetClientError(Message::ClientErrorCode::UnknownErrorHandle);
}

Routine OpenDialog(std::string message, bool canRetry, Answer<bool> isRetry)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    setting->Title = Message::Get(MstMessageTypeEnum::TitleError);
    setting->Message = std::move(message);
    setting->ButtonSet = canRetry ? Dialog::ButtonSetType::YesNo : Dialog::ButtonSetType::Ok;
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreAll;
    setting->SetButtonText(canRetry ? Dialog::ButtonType::No : Dialog::ButtonType::Ok, MstMessageTypeEnum::ToTitle);
    if (canRetry)
        setting->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Retry);
    setting->OnClick = {Always, [isRetry](Dialog::ButtonType button) { *isRetry = button == Dialog::ButtonType::Yes; }};
    return DialogManager::OpenModal(setting);
}

} // namespace

Handle<ErrorHandler> ErrorHandler::AddComponent(SceneObject* object)
{
    if (!object)
        return nullptr;
    if (const auto handler = object->Get<ErrorHandler>())
        return handler;
    return object->Add<ErrorHandler>();
}

void ErrorHandler::OnSingletonAwake()
{
    if (const auto queue = ErrorManager::Instance())
        queue->SetCallback({this, &ErrorHandler::HandleErrorCallback});
    Scene::KeepForever(GetSceneObject());
}

void ErrorHandler::InitializeTitle()
{
    _startedTitle = true;
    _returnTitleRequested = false;
}

Routine ErrorHandler::HandleErrorCallback(ErrorManager::Controller controller)
{
    if (!_startedTitle || _returnTitleRequested)
    {
        controller.AbortAll();
        co_return;
    }

    const ErrorManager::Errors asked = GetGravest(controller);
    for (const auto& error : asked)
        if (error->IsSilent())
            error->Abort();
    if (std::ranges::all_of(asked, [](const auto& error) { return error->IsSilent(); }))
        co_return;

    Answer<bool> isRetry;
    co_yield AskPlayer(asked, isRetry);
    if (*isRetry)
    {
        controller.RetryAll();
        co_return;
    }

    // Whoever waits for these errors stays asleep until the title has begun anew.
    DialogHooks::CancelDownloads();
    _returnTitleRequested = bool(DialogHooks::ReturnToTitle);
    DialogHooks::ReturnToTitle();
    while (_returnTitleRequested)
        co_yield Frame{};
    controller.AbortAll();
}

Routine ErrorHandler::AskPlayer(ErrorManager::Errors asked, Answer<bool> isRetry)
{
    if (!std::ranges::all_of(asked, [](const auto& error) { return error->CanRetry(); }))
    {
        co_yield OpenDialog(Message::Get(MstMessageTypeEnum::MsgBundleDownloadHashUnmatch), false, isRetry);
        co_return;
    }
    if (dynamic_cast<IDownloadError*>(asked.front().get()))
        co_yield DialogHooks::CheckStorageFree();
    co_yield OpenDialog(GetMessage(asked.front()), true, isRetry);
}

} // namespace App
