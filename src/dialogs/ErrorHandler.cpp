/*
 * Takes failed requests from the error queue, asks the player once about the gravest kind, and
 * then retries or aborts the whole batch. HandleErrorCallback runs for a batch, and AskPlayer
 * picks the wording and shows the question. On the way to the title the batch is held back until
 * InitializeTitle clears the shared flag, and only then aborted. InitializeTitle must therefore be
 * called at each start of the title.
 */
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
    // The order of this list is the ranking: one network error among five load errors makes the
    // question about the network.
    for (auto errors : {controller.GetErrors<INetworkError>(), controller.GetErrors<IDownloadError>(),
             controller.GetErrors<IWebApiError>(), controller.GetErrors<IAssetLoadError>()})
        if (!errors.empty())
            return errors;
    return controller.Errors;
}

std::string GetErrorMessageWithErrorCode(MstMessageTypeEnum id, int64_t code)
{
    // Code 42 adds a second line reading (S42).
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
    // Besides enabling questions, this releases the routine that waits at the end of
    // HandleErrorCallback.
    ++_titleStarts;
    _returnTitleRequested = false;
}

Routine ErrorHandler::HandleErrorCallback(ErrorManager::Controller controller)
{
    if (!_titleStarts || _returnTitleRequested)
    {
        controller.AbortAll();
        co_return;
    }

    const ErrorManager::Errors asked = GetGravest(controller);
    for (const auto& error : asked)
        if (error->IsSilent())
            error->Abort();
    // Also true for an empty list, so AskPlayer can rely on a first element.
    if (std::ranges::all_of(asked, [](const auto& error) { return error->IsSilent(); }))
        co_return;

    // Remembered because the title may begin anew while the question is open. The counter then
    // differs, and waiting for yet another start would hold the batch back for nothing.
    const int start = _titleStarts;
    const std::optional<bool> isRetry = co_await AskPlayer(asked);
    // False for No and for an empty answer alike; both go on below.
    if (isRetry == true)
    {
        // Covers the lesser errors too, though the question didn't mention them.
        controller.RetryAll();
        co_return;
    }

    // Whoever waits for these errors stays asleep until the title has begun anew.
    _returnTitleRequested = DialogHooks::ReturnToTitle && _titleStarts == start;
    if (isRetry) // else somebody took the question away who goes there already, and has a reason to tell
    {
        DialogHooks::CancelDownloads();
        DialogHooks::ReturnToTitle();
    }
    while (_returnTitleRequested)
        co_yield Frame{};
    controller.AbortAll();
}

Reply<std::optional<bool>> ErrorHandler::AskPlayer(ErrorManager::Errors asked)
{
    // One error that can't be retried takes the retry button away for all of them.
    const bool canRetry = std::ranges::all_of(asked, [](const auto& error) { return error->CanRetry(); });
    // Room is made before the question, so that a retry finds it.
    if (canRetry && dynamic_cast<IDownloadError*>(asked.front().get()))
        co_yield DialogHooks::CheckStorageFree();
    co_return co_await DialogManager::OpenRetryQuestion(
        canRetry ? GetMessage(asked.front()) : Message::Get(MstMessageTypeEnum::MsgBundleDownloadHashUnmatch),
        canRetry);
}

} // namespace App
