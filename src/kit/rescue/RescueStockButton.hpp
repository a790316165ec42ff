#pragma once
#include "base/Format.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Counts what helps on a rescue. A tap asks whoever has set it up, who may then open the list.
template <class Stock, class DetailList>
class RescueStockButton : public QelComponent
{
public:
    struct Setting
    {
        Stock Held;
        Callback<void()> OnClick;
        Callback<void(bool)> OnClose; // the list has gone; never by force
    };

    void Setup(const Setting& setting)
    {
        _setting = setting;
        UpdateInfos(setting.Held);
    }
    void UpdateInfos(const Stock& held)
    {
        _setting.Held = held;
        const int64_t count = DetailList::CountAll(held);
        UIUtil::SetButtonInteractable(_button, count > 0);
        UIUtil::SetText(_textNum, Format("×{0}", {count}));
    }
    void ShowDetail()
    {
        if (!std::exchange(_isOpenList, true))
            _list->Setup(_setting.Held, {this, &RescueStockButton::OnClose});
    }
    void ForceClose()
    {
        if (_isOpenList)
            _list->OnTapBack();
    }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _textNum, _list)); }
    void WhenCreated() override
    {
        UIUtil::AddListener(_button, {this, [this] { _setting.OnClick(); }});
        UpdateInfos(_setting.Held);
    }
    void OnClose()
    {
        _isOpenList = false;
        _setting.OnClose(false);
    }

    Handle<AppButton> _button;
    Handle<Label> _textNum;
    Handle<DetailList> _list;
    Setting _setting;
    bool _isOpenList = false;
};

} // namespace App
