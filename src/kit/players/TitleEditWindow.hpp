#pragma once
#include "dialogs/Screen.hpp"
#include "kit/players/TitleList.hpp"

namespace App
{

// Where the player chooses what they are called. The server hears of it when the window is left:
// profile/TitleEditWindow
class TitleEditWindow final : public Screen
{
public:
    static Routine Show(Handle<SceneObject> parent); // ends when it is closed
    void Initialize(const Callback<void()>& onTapBackButton); // which destroys the window

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    void OnSelect(int64_t titleId);
    void SetCurrentTitle(int64_t titleId);
    Routine Decide();
    Routine Leave();

    Handle<TitleIcon> _currentTitle, _settingTitle; // worn, and selected
    Handle<Label> _settingText;
    Handle<TitleList> _titleList;
    Handle<AppButton> _buttonBack, _buttonDecide;
    Callback<void()> _onTapBackButton;
    int64_t _currentTitleId = -1;
};

// What a title is given for: profile/TitleInfoWindow.json
class TitleInfoWindow final : public Screen
{
public:
    void Initialize(int64_t titleId, const Callback<void()>& onClose); // a tap anywhere

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_touchBlock, _titleIcon, _itemDescriptionText)); }
    void WhenCreated() override;
    void OnTapBack() override { _onClose(); }

    Handle<AppButton> _touchBlock;
    Handle<TitleIcon> _titleIcon;
    Handle<Label> _itemDescriptionText;
    Callback<void()> _onClose;
};

} // namespace App
