/*
 * Plays the screen that tells of a changed destiny: the gauge's animation, a fade to white, then
 * two lines of text. Setup fills the gauge and the texts and hides the white and the information,
 * so it has to run before StartIn, which brings them on in turn. StartOut clears the screen
 * afterwards.
 */
#include "bond/BondChangeDestiny.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BondChangeDestiny)

void BondChangeDestiny::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _teamGauge, _objWhiteOut, _objInformation, _objBg, _information1, _information2, _animWhiteOut, _animTextIn));
}

void BondChangeDestiny::Setup(const Setting& setting)
{
    UIUtil::SetDisplay(_objWhiteOut, false);
    UIUtil::SetDisplay(_objInformation, false);
    _teamGauge->Setup(setting.TeamGaugeSetting);
    UIUtil::SetText(_information1, Message::Get(MstMessageTypeEnum::FullOfBonds));
    UIUtil::SetText(_information2, Message::Get(MstMessageTypeEnum::WillRewriteDestiny));
}

Routine BondChangeDestiny::StartIn()
{
    using enum SeMap::BundleCue;
    _teamGauge->PlayAnimChangeDestiny();
    co_yield Seconds{0.6f};
    AudioManager::PlaySe(Se_Unlock_VarnelEpisode_Light);
    co_yield _teamGauge->WaitForIconAppeal();
    AudioManager::PlaySe(Se_Unlock_VarnelEpisode);
    co_yield Seconds{0.5f};
    // The animation was started at the top of this routine and the sounds are timed against it;
    // here the rest of it is waited for.
    co_yield _teamGauge->WaitForAnimChangeDestiny();
    co_yield Seconds{2};

    _teamGauge->SetDisplayEffect(false);
    UIUtil::SetDisplay(_objWhiteOut, true);
    co_yield UIUtil::WaitForPlayAnimation(_animWhiteOut, "Default");
    AudioManager::PlaySe(Se_Unlock_VarnelEpisode_Check);
    UIUtil::SetDisplay(_objInformation, true);
    co_yield UIUtil::WaitForPlayAnimation(_animTextIn, "Default");
    co_yield Seconds{2};
}

Routine BondChangeDestiny::StartOut()
{
    // Gauge and background go while the white still covers them, so the fade below doesn't uncover
    // them again. The text's clip is started but not waited for.
    UIUtil::SetDisplay(_teamGauge, false);
    UIUtil::SetDisplay(_objBg, false);
    UIUtil::Restart(_animTextIn, "Out");
    co_yield UIUtil::WaitForPlayAnimation(_animWhiteOut, "Out");
}

} // namespace App
