#pragma once
#include "dialogs/Screen.hpp"
#include "hub/event/RescueEvents.hpp"
#include "kit/players/FriendListItem.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <array>

namespace App
{

// Whom the player has brought up, and who has come for the player: rescue/HistoryList.json
class RescueHistoryList final : public Screen
{
public:
    using HistoryData = RescueEvents::RescueHistoryData;
    enum class DispMode
    {
        Rescuee,
        Rescuer
    };
    enum class SortType
    {
        LoginTime,
        TotalLevel
    };
    enum class SortOrder
    {
        Ascending,
        Descending
    };

    struct Sorting
    {
        SortType Type = SortType::LoginTime;
        SortOrder Order = SortOrder::Descending;
    };

    // Ends when it is closed; whoever opens it again gives the same sorting, as the player has left it.
    static Routine Show(Handle<SceneObject> parent, HistoryData history, Answer<Sorting> sorting);
    static void Sort(List<Ref<FriendData>>& players, SortType type, SortOrder order); // unknown ones last

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    void Select(DispMode mode);
    void ShowList();
    void UpdateItem(int index, SceneObject* cell);
    void OnTapItem(FriendListItem::ButtonType button, const FriendListItem* row);

    Handle<SceneObject> _emptyRoot, _window;
    Handle<Label> _historyText;
    Handle<AppButton> _backButton, _sortButton, _sortOrderButton;
    Handle<Label> _sortText, _sortOrderText;
    std::array<Handle<AppButton>, 2> _tabs; // by mode
    std::array<Handle<SceneObject>, 2> _selectedTabs;
    Handle<QelUIEndlessGrid> _endlessGrid;

    HistoryData _history;
    List<Ref<FriendData>> _items; // of the tab
    DispMode _dispMode = DispMode::Rescuee;
    Answer<Sorting> _sorting;
};

} // namespace App
