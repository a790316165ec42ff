/*
 * Runs the upgrade, dismantle and limit break tabs from a plain menu, one at a time. A menu button
 * leads to Open, which shows the tab's root, creates the tab if needed and initializes it. Closing
 * the tab or tapping back on the menu leads out again, to the menu or to the home scene.
 */
#include "dialogs/NowLoading.hpp"
#include "ui/UIUtil.hpp"
#include "workshop/WorkshopTab.hpp"

namespace App
{

// Some tabs of the bench without the bench: no header, no side menu, nobody who comments.
class WeaponUpgradeSequence final : public Screen
{
private:
    enum class Entry
    {
        Upgrade,
        Dismantle,
        LimitBreak,
        None // the menu
    };
    // None has to stay last, because its value is the number of tabs and sizes the arrays.
    // Sources, buttons and roots follow the order of Entry.
    static constexpr size_t EntryCount = size_t(Entry::None);
    static constexpr const char* Sources[EntryCount] = {
        "workshop/WeaponUpgrade", "workshop/WeaponDismantle", "workshop/WeaponLimitBreak"};

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_canvas, _nullTop, _buttons, _roots));
        fields.BindOperations(this, NAMED(&WeaponUpgradeSequence::OnTapBack));
    }
    void WhenCreated() override
    {
        for (size_t i = 0; i < EntryCount; ++i)
            UIUtil::AddListener(_buttons[i], {this, [this, i] { Open(Entry(i)); }});
        Show(Entry::None);
    }
    void WhenStarted() override { NowLoading::Instance()->Hide(); }

    void Open(Entry entry)
    {
        const size_t place = size_t(entry);
        Show(entry);
        // A tab is created when first opened and then kept, but it is initialized anew at each
        // opening.
        if (!_tabs[place])
            _tabs[place] = Instantiate<WorkshopTab>(Template::Find(Sources[place]), _roots[place]);
        _tabs[place]->Initialize({.Parent = GetSceneObject(), .RootCanvas = _canvas});
        _tabs[place]->OnClose = {this, [this] { Show(Entry::None); }};
    }
    void Show(Entry entry)
    {
        _entry = entry;
        UIUtil::SetDisplay(_nullTop, entry == Entry::None);
        for (size_t i = 0; i < EntryCount; ++i)
            UIUtil::SetDisplay(_roots[i], entry == Entry(i));
    }
    void OnTapBack() override
    {
        // None has no place in the tabs, so it must be handled before indexing. Otherwise the open
        // tab decides what back means, and the menu returns only through its OnClose.
        if (_entry == Entry::None)
            GoTo(SceneDefine::StaticScene::Home);
        else
            _tabs[size_t(_entry)]->OnTapBack();
    }

    Handle<Canvas> _canvas;
    Handle<SceneObject> _nullTop;
    std::array<Handle<AppButton>, EntryCount> _buttons;
    std::array<Handle<SceneObject>, EntryCount> _roots;
    std::array<Handle<WorkshopTab>, EntryCount> _tabs;
    Entry _entry = Entry::None;
};

HOVRA_COMPONENT(WeaponUpgradeSequence)

} // namespace App
