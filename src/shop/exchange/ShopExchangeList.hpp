#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "dialogs/Screen.hpp"
#include "kit/Rows.hpp"
#include "shop/exchange/ShopExchangeListItem.hpp"
#include "shop/exchange/ShopSort.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

class ShopSequence;

// Things for things: a tab for each exchange that is open, and its shelves: shop/ShopExchangeList.json
class ShopExchangeList final : public Screen
{
public:
    // Opens that exchange; or, for a style, the one where its stars are had, at that row. The way back is the shop's
    // front unless a scene is named.
    void Initialize(
        Handle<ShopSequence> sequence, int64_t defaultExchangeId, int64_t defaultStyleId, std::string backScene);
    bool IsIdle() const override;
    bool CheckRefresh() const; // something that is shown has closed
    void SetTab(int index, int64_t styleId, bool move, bool resetPosition);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void OnTapBack() override;

    Ref<const MstShopExchangeRecord> Current() const;
    void ShowTabs();
    void CollectItems();
    void FocusStyle(int64_t styleId);
    void ShowResource();
    void SetNavigatorMessage();
    void OnUpdateItem(int index, SceneObject* cell);
    void OnRefresh() { Initialize(nullptr, 0, 0, {}); }
    Routine TranslateBack();

    Handle<AppButton> _backButton, _infoButton, _leftButton, _rightButton;
    Handle<CommonNavigateCharacter> _character;
    Handle<QelUIEndlessGrid> _grid;
    Handle<ShopSort> _sort;
    Handle<ScrollRect> _tabScrollRect;
    Ref<const Template> _tabTemplate;
    Handle<ItemModelIcon> _resourceIcon;
    Handle<Label> _resourceNum;
    Handle<ClipPlayer> _animation; // "Out"

    Rows<ShopExchangeTabButton> _tabs;
    std::vector<Ref<const MstShopExchangeRecord>> _records; // one for each tab
    int _tabIndex = 0;
    std::string _backScene;
    int64_t _defaultStyleId = 0; // whom the caller came for
    MstEventTypeEnum _prevMessage = MstEventTypeEnum::Invalid; // what was talked about last
    Handle<ShopSequence> _sequence;
};

} // namespace App
