#include "platform/SnsManager.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Routine SnsManager::ShareScreenShot(Callback<void(ShareResult)> callback)
{
    if (!IsSnsAppInstall())
        co_yield NotInstallDialog();
    callback(ShareResult::Error);
}

Routine SnsManager::NotInstallDialog()
{
    return DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgTwitterNotFound));
}

} // namespace App
