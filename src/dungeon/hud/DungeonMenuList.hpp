/*
 * Builds the icon menus of the field: a panel of icons, each of which reports taps through its own
 * callback. The list hooks itself into every icon when it is created and passes a tap on as the
 * enum value of that icon, so its owner listens to a single OnClick. Position in the bound list
 * and enum value are the same number throughout.
 */
#pragma once
#include "dungeon/hud/MenuIcons.hpp"
#include "ui/RectTransInOut.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

class DungeonMenuIcon final : public QelComponent
{
public:
    Callback<void()> OnClick;

    void SetBadge(bool isShown) { UIUtil::SetDisplay(_badge, isShown); }
    // The icon stays in sight and only stops taking taps, unlike SetVarnelEnable, which hides the
    // icon as a whole.
    void SetEnable(bool isEnabled) { UIUtil::SetButtonInteractable(_button, isEnabled); }

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_button));
        // Not every icon has a badge in its scene, so a missing one is accepted.
        fields.BindOptional(NAMED(_badge));
    }
    void WhenCreated() override
    {
        UIUtil::AddListener(_button, {this, [this] { OnClick(); }});
        SetBadge(false);
    }

    Handle<AppButton> _button;
    Handle<SceneObject> _badge;
};

// Icons on a panel that slides in and out. Taps count once it is there.
template <class Icon>
class DungeonMenuList : public QelComponent
{
public:
    using IconType = Icon;

    Callback<void(Icon)> OnClick;

    void SetDisplay(bool isShown) { _rectInOut->SetDisplay(isShown); } // at once
    void Show(bool isShown) { _rectInOut->Show(isShown); }
    bool IsShow() const { return _rectInOut->IsShow(); }
    bool IsInOrShow() const { return _rectInOut->IsInOrShow(); }
    // Gives nullptr for a value beyond the icons that were bound.
    DungeonMenuIcon* GetIcon(Icon icon) const
    {
        return size_t(icon) < _icons.size() ? static_cast<DungeonMenuIcon*>(_icons[size_t(icon)]) : nullptr;
    }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icons, _rectInOut)); }
    void WhenCreated() override
    {
        // The index becomes the enum value: in the sub menu, the icon at 1 reports
        // SubMenuIcon::Varnel. IsShow is asked at the time of the tap, not here.
        for (size_t i = 0; i < _icons.size(); ++i)
            _icons[i]->OnClick = {this, [this, icon = Icon(i)]
                {
                    if (IsShow())
                        OnClick(icon);
                }};
    }

    // The order in the scene has to match the enum, or taps and GetIcon would mean the wrong icon.
    std::vector<Handle<DungeonMenuIcon>> _icons; // by what they are
    Handle<RectTransInOut> _rectInOut;
};

class DungeonTopMenuList final : public DungeonMenuList<TopMenuIcon>
{
};

class DungeonSubMenuList final : public DungeonMenuList<SubMenuIcon>
{
public:
    void SetVarnelEnable(bool isShown) { UIUtil::SetDisplay(GetIcon(SubMenuIcon::Varnel), isShown); }
};

} // namespace App
