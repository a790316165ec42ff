/*
 * A list of titles to choose one from, and the row it is made of. The owner sets OnSelect and
 * calls Initialize, then may call OnTap itself to select a title in advance.
 */
#pragma once
#include "kit/players/TitleIcon.hpp"
#include "ui/AppButton.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// One title to choose from: profile/TitleListItem.json
class TitleListItem final : public QelComponent
{
public:
    // Assigned anew by the list each time it fills the row.
    Callback<void(int64_t titleId)> OnTapAction;

    static bool IsEnable(int64_t titleId); // the player has it, or everybody does
    void SetTitle(int64_t titleId);
    void SetSelected(bool isSelected);
    void SetInteractive(bool isOn);
    int64_t TitleId() const { return _titleId; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _titleIcon, _nullNone, _nullSelector)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<TitleIcon> _titleIcon;
    Handle<SceneObject> _nullNone, _nullSelector;
    int64_t _titleId = 0;
};

// The titles that the player may wear.
class TitleList final : public QelComponent
{
public:
    // Called from OnTap, so also when the owner selects a title by code.
    Callback<void(int64_t titleId)> OnSelect;
    // Listed ids are above 0, so -1 marks no row until something is selected.
    int64_t SelectedTitleId = -1;

    void Initialize();
    void OnTap(int64_t titleId); // selects it

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_endlessGrid, _nullEmpty)); }
    void WhenCreated() override { _endlessGrid->OnUpdateItem().AddListener({this, &TitleList::UpdateItem}); }
    void UpdateItem(int index, SceneObject* row);

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<SceneObject> _nullEmpty;
    // In ascending order; the index that the grid asks for is a position in here.
    std::vector<int64_t> _titleIds;
};

} // namespace App
