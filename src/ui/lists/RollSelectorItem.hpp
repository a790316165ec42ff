#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// An item of a RollSelector: it tells, and shows by a clip, whether it is the chosen one.
class RollSelectorItem final : public QelComponent
{
public:
    Callback<void()> OnSelectAction, OnDeselectAction;

    void OnSelect() { Change(true); }
    void OnDeselect() { Change(false); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_simpleAnimation)); }
    void WhenStarted() override { Change(_isSelected); } // when its owner has set it up
    void Change(bool isSelected)
    {
        _isSelected = isSelected;
        isSelected ? OnSelectAction() : OnDeselectAction();
        UIUtil::Restart(_simpleAnimation, isSelected ? "Select" : "Deselect");
    }

    bool _isSelected = false;
    Handle<ClipPlayer> _simpleAnimation;
};

} // namespace App
