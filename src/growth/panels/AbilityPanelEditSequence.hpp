/*
 * Declares the screen that leads from the list of coats to a board and back. The page together
 * with the idle checks decides whether a tap counts, and the routines move between the pages or
 * wait for what lies over them. The request, when there is one, replaces the list as the start and
 * the end of the path.
 */
#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Canvas.hpp"
#include "growth/panels/AbilityPanelEditRequest.hpp"
#include "growth/panels/AbilityPanelEditWindow.hpp"
#include "growth/styles/StyleSelectList.hpp"
#include "menus/side/CommonMenuObject.hpp"

#include <optional>

namespace App
{

// The linings of all coats: first the player picks one, then its board opens. Over another screen the board alone.
class AbilityPanelEditSequence final : public Screen
{
private:
    enum class Page
    {
        // Holds until Open has shown a page; neither idle check passes before that.
        None,
        StyleSelect,
        PanelEdit
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;
    void OnTapBack() override;

    // Both the screen and the list must be idle: a routine may run in either of them.
    bool IsStyleSelect() const { return _page == Page::StyleSelect && IsIdle() && _styleSelectList->IsIdle(); }
    bool IsPanelEdit() const { return _page == Page::PanelEdit && IsIdle() && _abilityPanelEditWindow->IsIdle(); }
    void ShowPage(Page page);
    void InitializeList();
    void ShowBoard(int64_t styleId);
    void OnTapItem(const Ref<PlayerStyleData>& style);
    void OnOpenCharaInfo(const Ref<PlayerStyleData>& style);
    void OnClosePanelEdit(bool isChange);

    Routine Open();
    Routine OpenStyle(int64_t styleId);
    Routine ReturnToList();
    Routine ShowMenu();
    Routine ShowCharaInfo(Ref<PlayerStyleData> style);
    Routine ShowTutorial();
    Routine Teach();
    Routine LetSeeNewPanels(Answer<bool> isSeen);

    Handle<Engine::Canvas> _canvas;
    Handle<SceneObject> _nullHeader, _nullStyleList, _nullPanelEdit;
    Handle<AppButton> _backButton;
    Handle<StyleSelectList> _styleSelectList;
    Handle<AbilityPanelEditWindow> _abilityPanelEditWindow;
    Handle<CommonMenuObject> _commonMenuObject;
    Ref<const Template> _characterInformation;

    // Null when the screen is opened as its own scene.
    Ref<AbilityPanelEditRequest::CustomOpenSetting> _request;
    Page _page = Page::None;
    // Written by the menu's callback and emptied by ShowMenu.
    std::optional<Way> _chosenWay;
};

} // namespace App
