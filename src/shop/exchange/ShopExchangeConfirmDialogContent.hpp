#pragma once
#include "engine/Reply.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/Rows.hpp"
#include "shop/ShopCountDialogContent.hpp"

namespace App
{

// How many to trade, and what that costs: shop/ShopExchangeConfirmDialogContent.json
class ShopExchangeConfirmDialogContent final : public ShopCountDialogContent
{
public:
    static Ref<Dialog::Setting> Make(const Ref<const MstShopExchangeItemRecord>& record);

    void Initialize(Ref<const MstShopExchangeItemRecord> record);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Click(Dialog::ButtonType type) override;

    void ShowCount(const ShopExchangeData& data) override;
    void ShowStarOfFate();
    std::string GetRarityBreakText() const;

    Routine Exchange();
    Reply<bool> AskToMakeRoom(); // whether the player leaves for it
    Routine ShowResultDialog(ShopExchangeData data, bool isBoxed);
    Routine ShowRates();

    Handle<Label> _message, _needOriginalNum, _exchangeOriginalNum, _needNum, _exchangeNum, _needCurrentNum,
        _needTotalNum, _exchangeBeforeNum, _exchangeAfterNum, _rarityBreakTitle, _rarityBreakNum;
    Handle<Label> _rateNum; // the price once more, below what is traded for
    Handle<AppButton> _rateButton;
    Handle<SceneObject> _exchangeNumRoot, _rarityBreakRoot; // one of them is seen
    Handle<ItemModelIcon> _needItemModelIcon, _exchangeItemModelIcon, _restItemModelIcon; // the last one is large

    int64_t _targetOpenRarityNeedNum = 0, _starOfFateCount = 0; // what the style's next step takes, and what is there
    bool _joinOrder = false; // that step is to come at all
};

// What the goods cost, step by step.
class ShopExchangeRate final : public QelComponent
{
public:
    void Initialize(int64_t exchangeBegin, int64_t exchangeEnd, int64_t need); // an end below 1: and so on

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_exchangeNum, _needNum)); }

    Handle<Label> _exchangeNum, _needNum;
};

class ShopExchangeRateDialogContent final : public DialogContent
{
public:
    void Initialize(Ref<const MstShopExchangeItemRecord> record);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_name, _itemModelIcon, _rows, _rateTemplate)); }

    Handle<Label> _name;
    Handle<ItemModelIcon> _itemModelIcon;
    Handle<SceneObject> _rows;
    Ref<const Template> _rateTemplate;
    Rows<ShopExchangeRate> _rates;
};

class ShopExchangeResultDialogContent final : public DialogContent
{
public:
    void Initialize(ShopExchangeData data, bool isBoxed); // as it was before, and whether some found no room

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _message, _beforeNeedNum, _afterNeedNum, _beforeExchangeNum, _afterExchangeNum, _needItemName,
        _exchangeItemName;
    Handle<ItemModelIcon> _needItemModelIcon, _exchangeItemModelIcon;
    Handle<SceneObject> _noRoom; // some of it waits among the gifts
};

} // namespace App
