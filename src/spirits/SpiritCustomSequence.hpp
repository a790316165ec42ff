#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Canvas.hpp"
#include "gear/WorkshopRequest.hpp"
#include "kit/skills/DetailWindows.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "spirits/SpiritCustomUpgradeMaterialHeader.hpp"
#include "spirits/SpiritTab.hpp"

#include <optional>

namespace App
{

// Where spirits are fed, where they grow and where they are let go: a menu, and a tab for each of these. It is a scene
// of its own, and lies over whoever asks for one of its tabs: content/templates/gear/SpiritCustomCanvas.json
class SpiritCustomSequence final : public Screen, public SpiritCustomRequest
{
public:
    using CustomMode = CustomOpenSetting::CustomMode;
    static constexpr size_t Modes = 5;

    // ---- for its tabs

    bool IsTakingInput() const; // nothing lies over the tab, and none is on its way
    void LeaveTab(); // to the menu, or to whoever opened the workshop
    Reply<bool> OpenSpiritInfo(Ref<SpiritData> spirit, List<Ref<SpiritData>> others); // whether it has changed
    DetailWindows* Details() const { return _details; }
    SpiritCustomUpgradeMaterialHeader* Header() const { return _upgradeMaterialHeader; }

    void Say(MstNavigatorTalkTypeEnum talk);
    void SendAside(); // the navigator, while a result is shown
    void CallBack(MstNavigatorTalkTypeEnum talk);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;
    void OnTapBack() override;

    Routine Begin();
    Routine GoToMenu(); // out of a tab
    Routine GoToTab(CustomMode mode);
    Routine GoToDismantle(); // from the tab where a spirit waits for materials
    Routine OpenTab(CustomMode mode); // the navigator steps aside first
    Routine ShowTab(CustomMode mode);
    Routine CloseTab();
    SpiritTab* Current() const { return _mode ? static_cast<SpiritTab*>(_tabs[size_t(*_mode)]) : nullptr; }
    void UpdateDisp();
    void OpenCommonMenu();

    Handle<Engine::Canvas> _canvas; // the request has a Canvas, too
    Handle<SceneObject> _nullTop, _nullTab; // the menu; below which the tabs stand
    std::array<Handle<AppButton>, Modes> _tabButtons; // by CustomMode, as are the templates
    std::array<Ref<const Template>, Modes> _tabTemplates;
    Handle<AppButton> _dismantleForUpgradeButton;
    Handle<CommonNavigateCharacter> _commonNavigateCharacter;
    Handle<SpiritCustomUpgradeMaterialHeader> _upgradeMaterialHeader;
    Handle<Label> _titleText;
    Handle<ClipPlayer> _menuAnimation; // "Default", "Loop" and "Out"
    Handle<DetailWindows> _details;
    Handle<CommonMenuObject> _commonMenuObject;

    std::array<Handle<SpiritTab>, Modes> _tabs; // those that the player has seen
    std::optional<CustomMode> _mode; // none: the menu
};

} // namespace App
