#pragma once
#include "engine/ui/Slider.hpp"
#include "growth/stars/RarityBreakParamInfo.hpp"
#include "growth/stars/StarWindow.hpp"
#include "kit/icons/PanelPointIcon.hpp"
#include "kit/icons/StarOfFateIcon.hpp"
#include "records/master/shop_names.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

// A coat that has all its stars: what Buttons it gets from now on becomes Thread, the dearer the more there was.
class GetPanelPointWindow final : public StarWindow
{
public:
    Callback<void(int64_t styleId)> OnTranslateAbilityPanel;
    Callback<void(bool enable, int64_t styleId, int64_t count)> OnUpdateHeaderPanelPoint;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    bool Initialize() override;
    Routine Execute() override;
    void HideHeader() override;

    void ShowAmounts(); // what the server has, with nothing chosen
    void Select(int64_t count);
    Ref<ItemModel> GetPrice() const;
    Routine TellResult();

    Handle<Slider> _slider;
    Handle<RarityBreakParamInfo> _rarityBreakParamInfo;
    Handle<StarOfFateIcon> _starOfFateIcon;
    Handle<PanelPointIcon> _panelPointIcon;
    Handle<AppButton> _minusButton, _plusButton;
    Handle<Label> _panelPointText, _useStarOfFateNumText, _haveStarOfFateNumText, _needNumText, _itemExchangeableName,
        _itemExchangeableNumText, _afterNumText;

    Ref<const MstShopExchangeItemRecord> _shopExchangeItemRecord;
    int64_t _currentExchangedCount = 0;
    int64_t _addPointNum = 0, _pointAddableNum = 0; // chosen, and at most; each exchange gives one point
    int _held = 0; // the way in which a button that is held down goes on
};

} // namespace App
