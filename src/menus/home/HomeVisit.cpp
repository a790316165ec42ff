/*
 * Holds the relogin checks and the home music that several screens share.
 */
#include "menus/home/HomeVisit.hpp"

#include "assets/download/DownloadHooks.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

bool HomeVisit::CheckRelogin()
{
    // The flag is static and outlives a scene, so the relogin gets a callback that takes it back.
    return AppTimeUtil::CheckReloginDialog({Always, [] { ForceOpenUpgradeMenu = false; }});
}

Routine HomeVisit::CheckReloginAndWait()
{
    // Yielding for good keeps the caller's next steps from running once a relogin is due.
    if (CheckRelogin())
        for (;;)
            co_yield Frame();
}

Routine HomeVisit::LoginAgain()
{
    co_yield DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::TitleDownload), Message::Get(MstMessageTypeEnum::MsgBundleListUpdate));
    DownloadHooks::ReturnToTitleAndLogin();
    for (;;)
        co_yield Frame();
}

void HomeVisit::PlayHomeBgm()
{
    AudioManager::StopAmbAll(1); // the fire of a camp that was left for the tailor
    // Login music that is still playing goes on instead of being replaced.
    if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_Login)))
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
}

} // namespace App
