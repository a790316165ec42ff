/*
 * Runs the shop scene: the front with its buttons, the exchange list laid over it, and a watch
 * that looks for outdated goods and for the need to log in again. Buttons on the front hand
 * routines to Do, while the exchange list is created directly. Begin reads what the previous scene
 * passed along, opens an exchange if one was asked for, and starts the watch only once the loading
 * cover is gone. The static functions at the end find the live ShopSequence and queue a page on
 * it.
 */
#include "shop/exchange/ShopSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "crew/ShopHooks.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "draws/GachaManager.hpp"
#include "engine/SceneFields.hpp"
#include "home/HomeHooks.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/common.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "shop/exchange/ShopExchangeList.hpp"
#include "shop/exchange/ShopRefreshManager.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(ShopRefreshManager)
HOVRA_COMPONENT(ShopSequence)
HOVRA_COMPONENT(ShopTop)

using Voice = VoiceMap::BundleCharaCue;

void ShopSequence::Join()
{
    // Current() is read when the hook is called, not when it is installed, so BackScene is the
    // scene the player is leaving. Begin takes it from the setting and TranslateBack returns
    // there.
    ShopHooks::GotoShop = {Always, [](int64_t exchangeStyleId)
        { ShopManager::GotoShop({.ExchangeStyleId = exchangeStyleId, .BackScene = SequenceManager::Current()}); }};
    HomeHooks::ShowGemInventory = {
        Always, [](SceneObject*) { return ShopManager::ShowGemInventoryDialog(MstMessageTypeEnum::GemInventory); }};
}

// ---- the front

void ShopTop::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_navigator, _gemShopButton, _gemInventoryButton, _apRecoverButton, _exchangeButton,
        _gemHistoryButton, _gemInfo, _gemShopBalloon, _gemShopBalloonText));
}

void ShopTop::WhenCreated()
{
    // The lambdas read the callback fields at the moment of the tap. ShopSequence::WhenCreated
    // fills those fields, and this way it doesn't matter which of the two runs first.
    UIUtil::AddListener(_gemShopButton, {this, [this] { OnTapGemShopButtonAction(); }});
    UIUtil::AddListener(_gemInventoryButton, {this, [this] { OnTapGemInventoryButtonAction(); }});
    UIUtil::AddListener(_apRecoverButton, {this, [this] { OnTapApRecoverButtonAction(); }});
    UIUtil::AddListener(_exchangeButton, {this, [this] { OnTapExchangeButtonAction(); }});
    UIUtil::AddListener(_gemHistoryButton, {this, [this] { OnTapGemHistoryButtonAction(); }});
}

void ShopTop::WhenStarted()
{
    _navigator->DispMessage(true);
    _navigator->Initialize(MstNavigatorTypeEnum::Shop, SpineManager::Type::Normal);
    _gemInfo->Initialize();
}

void ShopTop::SetupBalloon()
{
    // Hidden first, so that a day without a balloon for the shop button shows none. The first
    // match is used and later ones are ignored.
    UIUtil::SetDisplay(_gemShopBalloon, false);
    for (const auto& balloon : GetCurrentBalloon())
        if (balloon->ButtonType == MstHomeButtonTypeEnum::Shop)
        {
            UIUtil::SetDisplay(_gemShopBalloon, true);
            UIUtil::SetText(_gemShopBalloonText, balloon->Text);
            return;
        }
}

// ---- coming and going

void ShopSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _exchangeParent, _root, _canvasRoot, _exchangeTemplate, _shopTop, _commonMenu));
}

void ShopSequence::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &ShopSequence::OnTapBack});
    // Turns a page into a tap callback. The member pointer is captured by value, because the
    // argument is long gone when the tap comes.
    const auto open = [this](Routine (ShopSequence::*page)())
    { return Callback<void()>(this, [this, page] { Do({this, page}); }); };
    _shopTop->OnTapGemShopButtonAction = open(&ShopSequence::ShowGemShop);
    _shopTop->GemInfo()->OnTapChargeButton = open(&ShopSequence::ShowGemShop);
    _shopTop->OnTapGemInventoryButtonAction = open(&ShopSequence::ShowGemInventory);
    _shopTop->OnTapApRecoverButtonAction = {this, [this] { Do(&ShopManager::ShowMainApRecoverDialog); }};
    _shopTop->OnTapGemHistoryButtonAction = {this, [this] { Do(&ShopManager::ShowGemHistoryDialog); }};
    // OpenExchange is a plain call and not a routine given to Do, so idleness is checked by hand.
    // Zeros and an empty scene name ask for no particular exchange, style or way back.
    _shopTop->OnTapExchangeButtonAction = {this, [this]
        {
            if (IsIdle())
                OpenExchange(0, 0, {});
        }};
}

void ShopSequence::WhenStarted()
{
    _commonMenu->Initialize({.OpenCommonMenu = {this, &ShopSequence::OpenCommonMenu},
        .CloseCommonMenu = {this, [this] { _commonMenu->Hide(); }},
        .OnTranslation = &Screen::GoTo});
    Do({this, &ShopSequence::Begin});
}

void ShopSequence::EachFrame()
{
    Screen::EachFrame();
    // The watch is stepped here and not run through Do, since it waits for the screen to be idle
    // and mustn't stand in its own way.
    _watch.Update();
    _shopTop->GemInfo()->UpdateGenNum();
}

Routine ShopSequence::Begin()
{
    HomeVisit::PlayHomeBgm();
    const auto setting = WhatWasTold<ShopManager::Setting>();
    // Without a BackScene the member keeps its initial value, the Home scene.
    if (!setting.BackScene.empty())
        _backScene = setting.BackScene;
    _shopTop->SetupBalloon();
    while (!_shopTop->Navigator()->IsReady())
        co_yield Frame();

    // An exchange id takes precedence over a style: ids 5 and 9 open with (5, 0), while 0 and 9
    // open with (0, 9). The list is created before the cover lifts, so the player doesn't see the
    // bare front first.
    const bool isForExchange = setting.DefaultExchangeId || setting.ExchangeStyleId;
    if (isForExchange)
        OpenExchange(setting.DefaultExchangeId, setting.DefaultExchangeId ? 0 : setting.ExchangeStyleId, _backScene);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    if (!isForExchange)
    {
        using enum MstNavigatorTalkTypeEnum;
        // The bound given to NextInt has to match the length of this array. The greeting is left
        // out when an exchange covers the front.
        constexpr MstNavigatorTalkTypeEnum Greetings[] = {ShopTop1, ShopTop2, ShopTop3, ShopTop4};
        _shopTop->Navigator()->PlayMessageAnimation("Default", Greetings[LotteryUtil::NextInt(0, 4)], false);
    }
    _watch.Start(Watch());
}

// Shelves don't stay as they are for ever, and neither does a day.
Routine ShopSequence::Watch()
{
    for (;;)
    {
        // Holds back while a page, the menu, a dialog or the exchange itself is busy, so that a
        // notice can't break into it. The exchange handle is empty until one has been opened.
        while (!IsIdle() || DialogManager::IsOpenDialog() || (_shopExchange && !_shopExchange->IsIdle()))
            co_yield Frame();
        const bool isOver = _shopExchange && _shopExchange->CheckRefresh();
        // Once a new login is called for, the watch ends for good, and the refresh notice is
        // skipped even if isOver is true.
        if (AppTimeUtil::CheckReloginDialog())
            co_return;
        if (isOver)
        {
            const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
            dialog->Title = Message::Get(MstMessageTypeEnum::ConfirmWindow);
            dialog->Message = Message::Get(MstMessageTypeEnum::RefreshShop);
            dialog->EnableButtonTextOkToClose = true;
            // The refresh is sent out only after the notice has been closed, so the goods don't
            // change beneath it.
            co_yield DialogManager::OpenModal(dialog);
            ShopRefreshManager::Instance()->Execute();
        }
        co_yield Seconds{5};
    }
}

Routine ShopSequence::TranslateBack()
{
    AudioManager::PlayVoice(_shopTop->Navigator()->CharaId, Voice::Shop_Thanks);
    // The next scene is loaded only when the cover is fully shown, which hides the change.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SequenceManager::Instance()->Load(_backScene);
}

void ShopSequence::OpenCommonMenu()
{
    // IsIdle also requires the menu to be closed, so asking again while it is open does nothing.
    if (IsIdle() && (!_shopExchange || _shopExchange->IsIdle()))
        _commonMenu->Show();
}

// ---- pages

void ShopSequence::OpenExchange(int64_t exchangeId, int64_t styleId, std::string backScene)
{
    _shopExchange = Instantiate<ShopExchangeList>(_exchangeTemplate, _exchangeParent);
    _shopExchange->Initialize(this, exchangeId, styleId, std::move(backScene));
}

Routine ShopSequence::ShowGemShop()
{
    // Not a coroutine itself: the voice starts at once, and the dialog's routine is passed on to
    // whoever runs this page.
    AudioManager::PlayVoice(_shopTop->Navigator()->CharaId, Voice::ShopGem_01);
    return ShopManager::ShowGemShopDialog();
}

Routine ShopSequence::ShowGemInventory()
{
    AudioManager::PlayVoice(_shopTop->Navigator()->CharaId, Voice::Shop_Check_Gem_01);
    return ShopManager::ShowGemInventoryDialog(MstMessageTypeEnum::GemInventoryTitle);
}

// ---- where an exchange leads

void ShopSequence::Open(Callback<Routine(ShopSequence* shop)> page)
{
    // Outside the shop scene nothing is found and the request is dropped.
    const auto shop = Scene::FindComponent<ShopSequence>();
    if (shop)
        shop->DoNext({shop, [shop, page] { return page(shop); }});
}

void ShopSequence::OpenSpiritCustom()
{
    Open({Always, [](ShopSequence* shop) { return shop->ShowWorkshopFor(MstItemTypeEnum::Spirit); }});
}

void ShopSequence::OpenWeaponCustom()
{
    Open({Always, [](ShopSequence* shop) { return shop->ShowWorkshopFor(MstItemTypeEnum::Weapon); }});
}

void ShopSequence::OpenAccessoryDismantle()
{
    Open({Always, [](ShopSequence* shop) { return shop->ShowWorkshopFor(MstItemTypeEnum::Accessory); }});
}

void ShopSequence::OpenSpiritNewGet(Ref<ItemModel> itemModel)
{
    // The item is captured by value, which keeps it alive until the queued page runs.
    Open({Always, [itemModel](ShopSequence* shop) { return shop->ShowNewSpirit(itemModel); }});
}

Routine ShopSequence::ShowWorkshopFor(MstItemTypeEnum type)
{
    // The page may be reached while a dialog is still up, so that is waited out before the
    // workshop opens.
    while (DialogManager::IsOpenDialog())
        co_yield Frame();
    co_yield ShowDismantling({.Root = _root, .CanvasRoot = _canvasRoot}, type);
}

Routine ShopSequence::ShowNewSpirit(Ref<ItemModel> spirit)
{
    while (DialogManager::IsOpenDialog())
        co_yield Frame();
    // The callback hides or shows the whole shop root as the presentation asks.
    co_yield GachaManager::Open({.ItemModels = {spirit}, .AutoResumeHomeBgm = false},
        {this, [this](bool isDisplayed) { UIUtil::SetDisplay(_root, isDisplayed); }});
}

} // namespace App
