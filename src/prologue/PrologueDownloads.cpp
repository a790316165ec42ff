/*
 * Finds what a step of the prologue has to download, asks the player and fetches it. The functions
 * share the list and the total size kept by DownloadManager: Check fills them, FetchMovie puts one
 * movie ahead of the rest, and FetchAll loads what the list holds. Check therefore has to come
 * first.
 */
#include "prologue/PrologueDownloads.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/movie/MoviePlayer.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

Reply<bool> PrologueDownloads::Check(Ref<const MstPrologueStepParamRecord> step)
{
    const auto downloads = DownloadManager::Instance();
    downloads->ClearDownload();
    // Without a record or a download type nothing is looked up, and the step goes on without a
    // question.
    if (step && step->DownloadType != MstBundleDownloadTypeEnum{})
        co_yield downloads->CheckDownloadList({step->DownloadType}, false);
    const int64_t size = downloads->TotalDownloadSize();
    if (size < 1)
        co_return true;

    const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    question->Title = Message::Get(MstMessageTypeEnum::TitleDownload);
    question->Message =
        Message::Get(MstMessageTypeEnum::MsgDownloadAsk, {DownloadManager::GetByteSizeToDisplaySizeStr(size)});
    question->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::ToTitle);
    question->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    // Storage is looked at only after a Yes. A refusal at either point clears the list again.
    const bool isWanted = co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes
        && co_await DownloadManager::CheckStorageFree(
               {.ByteSize = size, .EnableCancel = true, .ButtonMessageNo = MstMessageTypeEnum::ToTitle})
            == DownloadManager::CheckStorageSetting::Result::Success;
    if (!isWanted)
        downloads->ClearDownload();
    co_return isWanted;
}

Routine PrologueDownloads::FetchMovie(int64_t movieId)
{
    const auto downloads = DownloadManager::Instance();
    const auto movie = AssetBundleManager::Instance()->FindNode(MoviePlayer::GetAppLoadPath(movieId), true);
    const auto isMovie = [movie](const auto& node) { return movie && node->Path == movie->Path; };
    auto later = downloads->Downloads;
    // What remains in the copy is everything but the movie. If nothing was erased, the movie isn't
    // waiting to be downloaded, or has no node at all.
    if (std::erase_if(later, isMovie) == 0)
        co_return;
    downloads->Downloads = {movie};
    // The total must follow the list, as FetchAll does nothing when it is below 1.
    downloads->RefreshTotalDownloadSize();
    co_yield FetchAll();
    downloads->Downloads = later;
    downloads->RefreshTotalDownloadSize();
}

Routine PrologueDownloads::FetchAll()
{
    if (DownloadManager::Instance()->TotalDownloadSize() < 1)
        co_return;
    NowLoading::Instance()->ChangeInfoType(NowLoading::InfoType::Downloading);
    co_yield DownloadManager::Instance()->DownloadBundle({});
}

} // namespace App
