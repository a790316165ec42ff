#pragma once
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonRemainTime.hpp"
#include "records/master/shop_names.hpp"

namespace App
{

// Goods on a shelf: what they are traded for, and how many are left: shop/ExchangeListItem.json
class ShopExchangeListItem final : public QelComponent
{
public:
    void Initialize(Ref<const MstShopExchangeItemRecord> record, Callback<void()> exchangeAction);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { ShowLimitDate(); }
    void ShowLimitDate();

    Handle<Label> _title, _needNum, _ownNum, _nowCount, _saleNum, _firstBonusNum;
    Handle<AppButton> _button;
    Handle<ItemModelIcon> _itemModelIcon, _needItemModelIcon;
    Handle<SceneObject> _sale, _firstBonus, _soldOut;
    Handle<CommonRemainTime> _limitDate;

    Ref<const MstShopExchangeItemRecord> _record;
    Callback<void()> _exchangeAction;
};

// A tab that can't be tapped while it is in front.
class ShopExchangeTabButton final : public QelComponent
{
public:
    void Initialize(const std::string& text, Callback<void()> callback);
    void SetActiveTab(bool isActive);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _on, _off, _texts)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _on, _off;
    std::vector<Handle<Label>> _texts;
    Callback<void()> _callback;
};

} // namespace App
