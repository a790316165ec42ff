#pragma once
#include "art/living/SpineManager.hpp"
#include "dialogs/Screen.hpp"
#include "home/HomeStyleSlots.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/lists/FavoriteStyleSort.hpp"

#include <map>

namespace App
{

// A place at home, and who has it.
class SelectFavoriteStyleWindowItem final : public QelComponent
{
public:
    Callback<void()> OnTap;

    void SetStyle(int64_t styleId); // 0: nobody
    void SetSelected(bool isSelected);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<CharacterIcon> _characterIcon;
    Handle<SceneObject> _empty, _selected;
};

// The player chooses who waits at home, or who stands for them before others, and which picture each of them has.
class SelectFavoriteStyleWindow final : public Screen
{
public:
    using Mode = FavoriteStyleSort::Mode;
    Callback<void(bool isChange)> OnClose; // others were chosen, and the server was told

    void Initialize(Mode mode);

private:
    enum class State
    {
        None,
        SelectStyle, // the next place takes who was tapped
        ListReplace // the next one who is tapped takes the place
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void OnTapBack() override { Do({this, &SelectFavoriteStyleWindow::Back}); }

    void CollectStyles();
    void OnUpdateItem(int index, SceneObject* cell);
    void OnTapItem(const Ref<PlayerStyleData>& style);
    void OnTapSlot(size_t index);
    void OnTapChangeRarity();
    void Select(const Ref<PlayerStyleData>& style);
    void UpdateUi();
    void ShowPortrait(int64_t imageId);
    void UpdateChangeImageButton();

    bool IsChange() const;
    bool IsChangeSuspendChara() const; // somebody would leave who can't be asked in again now
    Routine Back();
    Routine Execute();
    void GoOnChoosing(); // after a no
    Routine ChangeFavoriteSend();

    Handle<AppButton> _backButton, _executeButton, _changeImageButton;
    Handle<Label> _titleText, _styleNameText;
    std::vector<Handle<Graphic>> _changeImageParts; // of that button
    Colour _hasImages, _hasOneImage; // which they have then
    Handle<SceneObject> _changeImageCheck;
    Handle<SceneObject> _homePart; // the places
    std::vector<Handle<SelectFavoriteStyleWindowItem>> _favoriteStyleListItem;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<FavoriteStyleSort> _sort;
    Handle<SceneObject> _spineRoot;

    Mode _mode{};
    State _state{};
    HomeStyleSlots _slots;
    size_t _pickedSlot = 0; // in ListReplace
    int64_t _defaultStyleId = 0, _selectStyleId = 0;
    std::map<int64_t, int64_t> _styleImageIdList; // by style, as chosen here
    int64_t _currentImageId = 0;
    SpineManager::LoadInfo _loadInfo;
    Handle<SceneObject> _portrait;
};

} // namespace App
