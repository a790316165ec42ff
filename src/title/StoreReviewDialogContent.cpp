#include "title/StoreReviewDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "platform/services/StoreReview.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(StoreReviewDialogContent)

Routine StoreReviewDialogContent::Show()
{
    if (!TutorialManager::Instance()->IsPrologueFinish() || AppPrefs::GetStoreReviewGuidanceFlag())
        co_return;
    const auto dialog = MakeRef<Dialog::Setting>("", "title/StoreReviewDialogContent");
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->EnableHeader = false;
    co_yield DialogManager::OpenModal(dialog);
    AppPrefs::SetStoreReviewGuidanceFlag(true);
    AppPrefs::Save();
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
}

void StoreReviewDialogContent::WhenCreated()
{
    OnTap(_reviewButton, {this, &StoreReviewDialogContent::Review});
    OnTap(_closeButton,
        {this, [this]
            {
                _parentDialog->ForceClose();
                return Routine();
            }});
    OnTap(_contactButton,
        {Always, []
            {
                OpenAddress(WebViewManager::GetUri(MstWebTypeEnum::Contact));
                return Routine();
            }});
}

Routine StoreReviewDialogContent::Review()
{
    co_yield StoreReview::LaunchRequest();
    _parentDialog->ForceClose();
}

} // namespace App
