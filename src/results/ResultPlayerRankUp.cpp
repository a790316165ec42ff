#include "results/ResultPlayerRankUp.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ResultPlayerRankUp)

void ResultPlayerRankUp::ChangeParameter::Setup(int64_t before, int64_t after) const
{
    UIUtil::SetDisplay(Obj, before != after);
    UIUtil::SetText(TextBefore, std::to_string(before));
    UIUtil::SetText(TextAfter, std::to_string(after));
}

Routine ResultPlayerRankUp::PlayIn(Setting setting)
{
    _canvas->Order = setting.SortOrder;
    _paramRank.Setup(setting.BeforeRank, setting.AfterRank);
    _paramApMax.Setup(setting.BeforeAp, setting.AfterAp);
    _paramWeaponNumMax.Setup(setting.BeforeWeaponNumMax, setting.AfterWeaponNumMax);
    _onClickOk = false;
    UIUtil::AddListener(_btnOk, {this, [this] { _onClickOk = true; }});
    UIUtil::Restart(_anim, "Default");
    AudioManager::PlaySe(SeMap::BundleCue::Se_RankUp_Player);
    while (!_onClickOk)
        co_yield Frame{};
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
}

} // namespace App
