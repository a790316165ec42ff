/*
 * Runs the scene around the list of draws: an opening routine gets the menu ready, and a watch
 * then looks for draws and tickets that have run out. What a dialog's button asks for is stored
 * through SetNext and runs once that dialog is gone. A request passes a check of who is away, then
 * goes to the server as a draw or as an exchange, and both ways end in Present. OnDisplay is
 * called back from there, hides or shows the screen, and refreshes the menu on the way back.
 */
#include "draws/menu/GachaMenuSequence.hpp"

#include "coast/trial/WorldMapTrialPlayCanvas.hpp"
#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/shop/GachaUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Question.hpp"
#include "draws/GachaRefreshManager.hpp"
#include "gear/MakeRoom.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "shop/ShopManager.hpp"

#include <algorithm>
#include <set>

namespace App
{

HOVRA_COMPONENT(GachaMenuSequence)

namespace
{

// Counted from the end of one round of the watch, so the time spent waiting for an idle screen
// comes on top.
constexpr float WatchInterval = 5; // seconds

// Some that the player holds pay for a draw that is over.
bool CheckTicketExpired()
{
    const auto isExpired = [](const GachaTicketData& ticket)
    {
        // A ticket's id is also the key of the set it pays for, and that set leads to the draw. If
        // either record is missing, the ticket doesn't count as expired.
        const auto set = Master().Get<MstGachaSetRecord>().Get(ticket.TicketId);
        const auto gacha = set ? Master().Get<MstGachaRecord>().Get(set->GachaId) : nullptr;
        // The end itself is already too late: a draw with End 100 is over at server time 100.
        // Tickets of which none are left are passed over, as there is nothing to take back.
        return ticket.ItemCount > 0 && gacha && gacha->End <= TimeUtil::ServerTime();
    };
    return FindFirst(Hub()->User().GachaTickets, isExpired);
}

// The coats that may come of it.
std::set<int64_t> GetStyleIds(const GachaMenuSequence::GachaRequest& request)
{
    // A set, because the same coat can turn up in several lots.
    std::set<int64_t> ids;
    // A sub id of 1 or more means an exchange, which can bring just the one coat of that prize.
    // Otherwise each coat in each rarity of the set is possible.
    if (request.ExchangeSubId >= 1)
    {
        const auto prize = Master().Get<MstGachaBarStampRecord>().Find(
            [&](const auto& row) { return row.Id == request.GachaId && row.SubId == request.ExchangeSubId; });
        ids.insert(FieldOf(prize, &MstGachaBarStampRecord::StyleId));
    }
    else if (const auto set = Master().Get<MstGachaSetRecord>().Get(request.GachaSetId))
        for (const auto& rarity : Master().Get<MstGachaStyleRarityLotSetRecord>().Each(set->StyleRarityLotSetId))
            for (const auto& lot : Master().Get<MstGachaStyleLotSetRecord>().Each(rarity.StyleLotSetId))
                ids.insert(lot.StyleLotId);
    return ids;
}

// Whose coats may come, though they are away now.
std::string CheckDontUseCharacter(const GachaMenuSequence::GachaRequest& request)
{
    const auto ids = GetStyleIds(request);
    std::string names;
    for (const auto& style : Hub()->User().PlayerStyles)
    {
        // All three must hold: the coat can come of this request, its wearer has joined for good,
        // and is suspended at present.
        if (!ids.contains(style->StyleId) || style->CurJoinStatus != PlayerStyleData::JoinStatus::Permanent
            || style->CurCharaStatus != CharaData::CharaStatus::Suspend)
            continue;
        const auto row = Master().Get<MstPlayerStyleRecord>().Get(style->StyleId);
        // The space goes before each name but the first, so two of them read "A B". Without a
        // match the text stays empty, which CheckCharacter takes as nothing to ask.
        names += (names.empty() ? "" : " ")
            + FieldOf(Master().Get<MstCharaRecord>().Get(FieldOf(row, &MstPlayerStyleRecord::CharaId)),
                &MstCharaRecord::DisplayName);
    }
    return names;
}

} // namespace

void GachaMenuSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _gachaMenu, _root, _canvasRoot, _commonMenu));
}

void GachaMenuSequence::WhenCreated() { UIUtil::AddListener(_backButton, {this, &GachaMenuSequence::OnTapBack}); }

void GachaMenuSequence::WhenStarted()
{
    _commonMenu->Initialize({.OpenCommonMenu = {this, [this]
                                 {
                                     if (IsIdle())
                                         _commonMenu->Show();
                                 }}});
    Do({this, &GachaMenuSequence::Begin});
}

void GachaMenuSequence::EachFrame()
{
    GachaScreen::EachFrame();
    // The watch moves on only through this call, and does nothing until Begin has started it.
    _watch.Update();
    // The slot is emptied as the dialog is handed over, so it opens once. During the prologue a
    // reserved dialog stays where it is.
    if (_reservedDialogSetting && IsIdle() && !_isPrologue)
        ShowDialog(std::exchange(_reservedDialogSetting, nullptr));
}

void GachaMenuSequence::OnTapBack()
{
    if (IsIdle())
        GoTo(SceneDefine::StaticScene::Home);
}

Routine GachaMenuSequence::Begin()
{
    const auto setting = WhatWasTold<GachaManager::MenuSetting>();
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    HomeVisit::PlayHomeBgm();
    _isPrologue = setting.IsPrologue;
    // Comes before the menu is filled, so that draws newly open are reported first. Watch keeps
    // the same order when it refreshes.
    if (!_isPrologue)
        co_yield CheckNewGacha();
    _gachaMenu->Initialize(setting.DefaultGachaId, true);
    if (_isPrologue)
        _gachaMenu->GetGachaInfo()->GetTenButton()->SetPrologue();
    // The loading screen stays up until the menu has its contents, or the player would see it half
    // filled.
    while (!_gachaMenu->IsReady())
        co_yield Frame();
    co_yield NowLoading::Instance()->HideAndWaitFinish(true);
    // Started last, so that no notice of the watch can come up while the scene is still loading.
    // The prologue does without it.
    if (!_isPrologue)
        _watch.Start(Watch());
}

// ---- while the player looks

Routine GachaMenuSequence::Watch()
{
    for (;;)
    {
        // Tested anew on each frame. A round begins only when the screen is idle and no dialog is
        // open, so it doesn't break into a draw or a question.
        while (!IsIdle() || DialogManager::IsOpenDialog())
            co_yield Frame();
        bool needRefresh = CheckTicketExpired();
        if (needRefresh)
            co_yield Hub<PresentsAndDraws>()->SendGachaTicketExpired();
        // A copy on purpose: the loop below pauses for notices, and the menu may replace its own
        // list in the meantime.
        const auto listed = _gachaMenu->GachaList();
        for (const auto& [gacha, display] : listed)
            if (!AppTimeUtil::IsWithinPeriod(gacha->Start, gacha->End))
            {
                co_yield DialogManager::OpenNotice(
                    Message::Get(MstMessageTypeEnum::ConfirmWindow), Message::Get(MstMessageTypeEnum::RefreshGacha));
                needRefresh = true;
            }
        // Ends the watch for good, since nothing but Begin starts it.
        if (AppTimeUtil::CheckReloginDialog())
            co_return;
        if (needRefresh)
        {
            co_yield CheckNewGacha();
            GachaRefreshManager::Instance()->Execute();
        }
        co_yield Seconds{WatchInterval};
    }
}

// The server notes since when each of them is open to the player.
Routine GachaMenuSequence::CheckNewGacha()
{
    auto fresh = List<int64_t>::Empty();
    // New means that the user data has no entry for the draw yet and that its condition is met.
    // One that is still locked is left out and tested again next time.
    for (const int64_t id : GachaUtil::GetCurrentGachaIds().Ids)
        if (!GachaUtil::FindGachaData(id)
            && Shared::GachaUtil::GetGachaConditionResult(Master(), id, &Hub()->User()) == GachaConditionResult::Valid)
            fresh.push_back(id);
    // This is no coroutine itself: the ids are gathered at the call, and the routine it returns
    // carries the request. With nothing new that routine is empty and the server isn't asked.
    return fresh.empty() ? Routine() : Hub<PresentsAndDraws>()->SendNewGachaOpen(std::move(fresh));
}

// Starts at once, where SetNextGemShopDialog waits for the open dialog to go.
void GachaMenuSequence::ShowGemShopDialog() { Do(&ShopManager::ShowGemShopDialog); }

void GachaMenuSequence::OpenSpiritCustom()
{
    SetNext({this,
        [this] { return ShowDismantling({.Root = _root, .CanvasRoot = _canvasRoot}, MstItemTypeEnum::Spirit); }});
}

// ---- drawing

void GachaMenuSequence::OpenGacha(GachaRequest request)
{
    // The request is captured by value, because the check runs only after the dialog that made it
    // has closed.
    SetNext({this, [this, request] { return CheckCharacter(request); }});
}

Routine GachaMenuSequence::CheckCharacter(GachaRequest request)
{
    if (const std::string names = CheckDontUseCharacter(request); !names.empty())
    {
        // Any answer but Yes ends the routine here, before anything has been sent or paid.
        if (co_await DialogManager::Ask(MakeQuestion(MstMessageTypeEnum::GachaWarning,
                Message::Get(MstMessageTypeEnum::GachaWarningCannotUseStyle, {names}), MstMessageTypeEnum::Ok,
                MstMessageTypeEnum::Cancel))
            != Dialog::ButtonType::Yes)
            co_return;
    }
    if (request.ExchangeSubId >= 1)
        co_yield Exchange(request);
    else
        co_yield DrawGacha(request);
}

Routine GachaMenuSequence::DrawGacha(GachaRequest request)
{
    const auto drawn = co_await SendGacha(Master().Get<MstGachaSetRecord>().Get(request.GachaSetId));
    // Null means that there was no such set or that the draw failed. SendGacha has dealt with the
    // refusal by then, so there is nothing left to tell.
    if (drawn)
        co_yield Present(*drawn);
}

Routine GachaMenuSequence::Exchange(GachaRequest request)
{
    GachaManager::OpenSetting setting{.DisplayType = GetDisplayType(request.GachaId)};
    const auto answer = co_await Hub<PresentsAndDraws>()->SendGachaExchange(request.GachaId, request.ExchangeSubId);
    if (!IsSuccess(answer))
    {
        co_yield TellRefusal(CodeOf(answer));
        co_return;
    }
    setting.ItemModels = answer->ExchangeItemList;
    setting.AddItemModels = answer->AddItemList;
    // An exchange is named by draw and sub id, not by set, so the set is looked up through the
    // draw.
    setting.GachaSetRecord = FindBy(Master().Get<MstGachaSetRecord>(), &MstGachaSetRecord::GachaId, request.GachaId);
    co_yield Present(std::move(setting));
}

Routine GachaMenuSequence::Present(GachaManager::OpenSetting setting)
{
    return GachaManager::Open(std::move(setting), {this, &GachaMenuSequence::OnDisplay});
}

void GachaMenuSequence::OnDisplay(bool isDisplayed)
{
    SetDisplay(isDisplayed);
    // On the way out, hiding the screen is all there is to do. The rest is for the return.
    if (!isDisplayed)
        return;
    GachaRefreshManager::Instance()->Execute();
    // Reading the id also resets it to 0, so the jump to the exchange happens once and not after
    // each later draw.
    if (const int64_t gachaId = std::exchange(GachaManager::ExchangeGachaId, 0); gachaId > 0)
    {
        // The page has to be chosen first, as GotoExchange acts on whatever draw the menu is
        // showing.
        _gachaMenu->Initialize(gachaId, false);
        _gachaMenu->GotoExchange();
    }
}

// ---- before drawing

Routine GachaMenuSequence::TryOn()
{
    SetDisplay(false);
    const int64_t gachaId = co_await WorldMapTrialPlayCanvas::Show(_canvasRoot);
    SetDisplay(true);
    // Below 1 no draw was picked while trying on, so the menu just refreshes. Otherwise it opens
    // at the draw that came back.
    if (gachaId < 1)
    {
        GachaRefreshManager::Instance()->Execute();
        co_return;
    }
    _gachaMenu->Initialize(gachaId, true);
    while (!_gachaMenu->IsReady())
        co_yield Frame();
}

} // namespace App
