#pragma once
#include "dialogs/Screen.hpp"
#include "home/present/PresentFilter.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What waits for the player: one thing is taken, or all that is shown.
class PresentBoxWindow final : public Screen
{
public:
    bool IsFinish() const { return _isFinish; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &PresentBoxWindow::Close}); }

    Routine Open();
    Routine Close();
    Routine Receive(List<Ref<PresentInfo>> wanted);
    Routine TellReceived(const List<Ref<PresentInfo>>& wanted, const List<Ref<PresentInfo>>& received);
    Routine ShowHistory();
    Routine ChooseFilter();
    void TurnSort();
    void SetPresents(const List<Ref<PresentInfo>>& presents);
    void UpdateUI();
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<ClipPlayer> _animation; // "Default", "Out"
    Handle<AppButton> _filterButton, _sortButton, _historyButton, _cancelButton, _allReceiveButton;
    Handle<AppButton> _block; // beside the window
    Handle<QelUIEndlessGrid> _grid;
    Handle<SceneObject> _emptyText, _filterOnText;
    Handle<Label> _cautionText, _countText;

    List<Ref<PresentInfo>> _presentList, _displayList; // all; what is shown
    PresentFilter::Kind _filterKind = PresentFilter::Kind::All;
    bool _isNewestFirst = true;
    bool _isKnown = false; // what waits; until then the home's number stands for it
    bool _isFinish = false;
};

} // namespace App
