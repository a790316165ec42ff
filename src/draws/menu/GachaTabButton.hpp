#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

class GachaTabButton final : public QelComponent
{
public:
    void Initialize(const Callback<void()>& onTap) { _onTap = onTap; }
    void SetBadge(const List<int64_t>& gachaIds); // something ends, something is free
    void SetActive(bool on, bool enable);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _limit, _free)); }
    void WhenCreated() override;

    Handle<AppToggle> _button;
    Handle<SceneObject> _limit, _free;
    Callback<void()> _onTap;
    bool _isSetting = false; // by the menu, not by a tap
};

} // namespace App
