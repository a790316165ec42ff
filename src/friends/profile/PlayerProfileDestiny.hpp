#pragma once
#include "data/user/UserDataExtensions.hpp"
#include "friends/profile/ProfilePage.hpp"
#include "records/user/rules.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// How a player has answered the Questions, a row for each town.
class PlayerProfileDestiny final : public ProfilePage
{
public:
    using Results = List<Ref<CalcBookmark::CalcResult>>;
    Callback<Routine()> OnTapToBookmark; // a tap on a row; without it they rest

    bool Initialize(const Results& results); // false while there is nothing to tell
    void Refresh(const std::string& userName);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_destinyUserNameText, _endlessGrid)); }
    void WhenCreated() override;
    void OnUpdateItem(int index, SceneObject* row);
    void OnTapRow() { Do(OnTapToBookmark); }

    Handle<Label> _destinyUserNameText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Results _bookmarkResultList = Results::Empty();
};

} // namespace App
