#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "kit/players/FriendCode.hpp"
#include "kit/players/FriendListItem.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <array>

namespace App
{

// The player's friends, those who ask to become one, and the search for somebody by their number:
// friend/FriendList.json. Favourites are sent when the list is left.
class FriendList final : public Screen
{
public:
    enum class DispMode
    {
        List,
        Notification, // they ask
        Search
    };
    enum class SortType
    {
        LoginTime,
        TotalLevel,
        Favorite,
        Twitter,
        Max
    };
    enum class SortOrder
    {
        Ascending,
        Descending
    };

    static Routine Show(Handle<SceneObject> parent); // ends when it is closed

    static void Sort(List<Ref<FriendData>>& friends, SortType type, SortOrder order);
    static std::optional<int32_t> ParseFriendCode(std::string text); // as somebody writes it

private:
    using ButtonType = FriendListItem::ButtonType;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &FriendList::TranslateBack}); }

    // ---- what is shown

    void Select(DispMode mode);
    void ChangeSort(SortType type, SortOrder order);
    void UpdateFriendList();
    void CreateFriendList();
    bool IsFavorite(const FriendData& data) const; // as the player has marked them
    void UpdateItem(int index, SceneObject* cell);
    void OnTapItem(ButtonType button, const FriendListItem* row);
    void ChangeFavorite(FriendData& data);
    void CopyId();

    // ---- what the server is asked for

    Routine LoadLists();
    Routine Search();
    Routine ShowFound(Ref<ProfileDisplayData> profile);
    Routine Act(ButtonType button, Ref<ProfileDisplayData> profile);
    Routine Apply(int64_t userId);
    Routine ChangeFriendship(ButtonType button, int64_t userId);
    Routine ShowProfile(Ref<ProfileDisplayData> profile);
    Reply<bool> SendFavorites(); // whether the player may go on; a refusal stops them only once
    Routine TranslateBack();

    Handle<SceneObject> _listRoot, _searchRoot, _searchFriendRoot, _emptyRoot, _window;
    Handle<AppButton> _infoButton, _backButton, _copyId, _searchButton, _sortButton, _sortOrderButton;
    std::array<Handle<AppButtonTab>, 3> _tabs; // by mode
    Handle<Label> _friendNumText, _sortText, _sortOrderText;
    Handle<FriendCode> _friendCode; // the player's own
    Handle<FriendListItem> _searchFriend;
    Handle<CommonBadge> _badge;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<InputField> _textInputField;

    DispMode _dispMode = DispMode::List;
    SortType _sortType = SortType::LoginTime;
    SortOrder _sortOrder = SortOrder::Ascending;
    List<Ref<FriendData>> _items; // of the tab
    List<Ref<ProfileDisplayData>> _offeredList; // who asks
    List<Ref<FriendData>> _favoriteList; // whose mark has changed, and was not sent yet
    bool _isRefusalTold = false; // of those marks
};

} // namespace App
