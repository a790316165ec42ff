#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A tab of the mission screen: missions/MissionTab.json
class MissionTabButton final : public QelComponent
{
public:
    struct Setting
    {
        std::string ButtonTitle; // empty: the template's own
        bool OnOff = false; // the tab that is shown, which can't be tapped
        int64_t AchieveNum = 0; // rewards that wait
        Callback<void()> OnClick;
    };

    void Setup(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<AppButton> _button;
    std::vector<Handle<Label>> _titles; // on, and off
    Handle<Label> _badgeNum;
    Handle<SceneObject> _objOn, _objOff, _badge;
};

} // namespace App
