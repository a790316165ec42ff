/*
 * Gives screens that draw a shared way to ask first and act afterwards. ShowDialog runs Ask, which
 * opens the dialog and then runs whatever its buttons left through SetNext. SendGacha sends the
 * draw and packs the answer for display, while TellRefusal explains a failure. Enabled screens are
 * kept in a static list whose last entry is Top.
 */
#include "draws/menu/GachaScreen.hpp"

#include "core/Message.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "dialogs/Refusal.hpp"
#include "draws/GachaUtil.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

Handle<GachaScreen> GachaScreen::Top() { return _screens.empty() ? nullptr : _screens.back(); }

void GachaScreen::WhenEnabled()
{
    _screens.push_back(this);
    Screen::WhenEnabled();
}

void GachaScreen::WhenDisabled()
{
    // One that vanishes reads as none already.
    std::erase_if(_screens, [this](const auto& screen) { return !screen || screen == this; });
    Screen::WhenDisabled();
}

void GachaScreen::ShowDialog(Ref<Dialog::Setting> setting)
{
    // The lambda holds the setting, so it lives until the routine has opened the dialog.
    Do({this, [this, setting] { return Ask(setting); }});
}

Routine GachaScreen::Ask(Ref<Dialog::Setting> setting)
{
    // Drops what an earlier dialog may have left, so only a button of this one can decide what
    // follows.
    _next = {};
    co_yield DialogManager::OpenModal(setting);
    // Taken out before it runs, so it runs once, and the local copy keeps its captures alive
    // meanwhile. A dialog closed without a choice leaves it empty.
    if (const auto next = std::exchange(_next, {}))
        co_yield next();
}

// ---- drawing

MstGachaDisplayTypeEnum GachaScreen::GetDisplayType(int64_t gachaId)
{
    const auto& master = Master();
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    return FieldOf(gacha ? master.Get<MstGachaDisplayRecord>().Get(gacha->DisplayId) : nullptr,
        &MstGachaDisplayRecord::DisplayType);
}

Reply<Ref<GachaManager::OpenSetting>> GachaScreen::SendGacha(Ref<const MstGachaSetRecord> set)
{
    if (!set)
        co_return nullptr;
    // Read before the request, because the draw can change the count. The second reading below,
    // after the answer, gives the pair to compare.
    const int64_t stamps = GachaUtil::GetBarStamp(set->GachaId);
    const auto answer = co_await Hub<PresentsAndDraws>()->SendGacha(set->Id, false);
    if (!IsSuccess(answer))
    {
        co_yield TellRefusal(CodeOf(answer));
        co_return nullptr;
    }
    const auto setting = MakeRef<GachaManager::OpenSetting>(GachaManager::OpenSetting{.IsLottery = true,
        .ShowResult = true,
        .BeforeBarStamp = stamps,
        .AfterBarStamp = GachaUtil::GetBarStamp(set->GachaId),
        .DisplayType = GetDisplayType(set->GachaId),
        .ItemModels = answer->GachaHitItemList,
        .BonusItemModels = answer->BonusItemList,
        .AddItemModels = answer->AddItemList,
        .GachaSetRecord = set});
    // Needs the finished setting, so it comes after all the fields are filled.
    GachaUtil::CheckCollectedBarStamp(*setting, Master());
    co_return setting;
}

// A full present box is warned of once; from then on the player has been told.
Routine GachaScreen::TellRefusal(int32_t resCode)
{
    if (resCode == NoAnswer)
        co_return; // the player knows already
    if (resCode != ResCodePresentBoxFull)
    {
        co_yield DialogManager::TellFailure(resCode);
        co_return;
    }
    co_yield DialogManager::OpenModal(
        MakeRefusal(Message::Get(MstMessageTypeEnum::PresentBoxOverflowWarningTitle), Message::GetByResCode(resCode)));
    // Noted only after the warning has been closed, not when it opens.
    AppPrefs::SetGachaPresentBoxOverflowWarning(true);
}

void GachaScreen::SetNextGemShopDialog() { SetNext(&ShopManager::ShowGemShopDialog); }

} // namespace App
