/*
 * Switches a tab between its two looks; the owner keeps track of which tab is active and calls
 * ChangeActive on each.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A tab of a ranking: events/RankingTab.json
class RankingTab final : public QelComponent
{
public:
    void ChangeActive(bool isOn)
    {
        // The active tab can't be tapped, so its listener doesn't run for a ranking that is
        // already shown.
        UIUtil::SetButtonInteractable(_button, !isOn);
        UIUtil::SetDisplay(_objActive, isOn);
        UIUtil::SetDisplay(_objInactive, !isOn);
    }
    void AddListener(const Callback<void()>& onTap) { UIUtil::AddListener(_button, onTap); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _objActive, _objInactive)); }

    Handle<AppButton> _button;
    Handle<SceneObject> _objActive, _objInactive;
};

} // namespace App
