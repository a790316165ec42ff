#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "dialogs/Screen.hpp"
#include "gear/MakeRoom.hpp"
#include "menus/side/CommonGemInfo.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

class ShopExchangeList;

// The shop's front: whoever stands at the counter, and the ways to what can be had.
class ShopTop final : public QelComponent
{
public:
    Callback<void()> OnTapGemShopButtonAction, OnTapGemInventoryButtonAction, OnTapApRecoverButtonAction,
        OnTapExchangeButtonAction, OnTapGemHistoryButtonAction;

    CommonNavigateCharacter* Navigator() const { return _navigator; }
    CommonGemInfo* GemInfo() const { return _gemInfo; }
    void SetupBalloon(); // what the day has to say about the Pearls

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;

    Handle<CommonNavigateCharacter> _navigator;
    Handle<AppButton> _gemShopButton, _gemInventoryButton, _apRecoverButton, _exchangeButton, _gemHistoryButton;
    Handle<CommonGemInfo> _gemInfo;
    Handle<SceneObject> _gemShopBalloon;
    Handle<Label> _gemShopBalloonText;
};

// The scene "Shop". One page is open at a time, and the exchange lies over the front until it is left.
class ShopSequence final : public Screen
{
public:
    static void Join(); // the folders below

    // Where an exchange may lead. Nothing happens unless the player is in the shop, and nothing else goes on there.
    static void OpenSpiritCustom();
    static void OpenWeaponCustom();
    static void OpenAccessoryDismantle();
    static void OpenSpiritNewGet(Ref<ItemModel> itemModel);

    bool IsIdle() const override { return Screen::IsIdle() && _commonMenu->IsClose(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void OnTapBack() override { Do({this, &ShopSequence::TranslateBack}); }

    Routine Begin();
    Routine Watch();
    Routine TranslateBack();
    void OpenExchange(int64_t exchangeId, int64_t styleId, std::string backScene);
    void OpenCommonMenu();
    Routine ShowGemShop();
    Routine ShowGemInventory();
    Routine ShowWorkshopFor(MstItemTypeEnum type);
    Routine ShowNewSpirit(Ref<ItemModel> spirit);
    static void Open(Callback<Routine(ShopSequence* shop)> page);

    Handle<AppButton> _backButton;
    Handle<SceneObject> _exchangeParent, _root, _canvasRoot;
    Ref<const Template> _exchangeTemplate;
    Handle<ShopTop> _shopTop;
    Handle<CommonMenuObject> _commonMenu;

    Handle<ShopExchangeList> _shopExchange;
    std::string _backScene = SceneDefine::GetName(SceneDefine::StaticScene::Home);
    Coroutine _watch;
};

} // namespace App
