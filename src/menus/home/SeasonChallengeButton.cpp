/*
 * Shows on the home button whether the season challenge is on and whether the player's stamina
 * pays for another go. ShowNews works everything out afresh and keeps no state of its own. Its
 * values form a chain, season, row, isCounted, in which each one needs the one before.
 */
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "hub/event/EventWindows.hpp"
#include "menus/home/HomeButton.hpp"
#include "records/master/player.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/profile.hpp"

namespace App
{

// The way to the season's bells: whether there is breath for another one.
class SeasonChallengeButton final : public HomeButton
{
public:
    void ShowNews(bool isShown) override
    {
        constexpr auto Stamina = MstStaminaTypeEnum::SeasonChallenge;
        // Kept in a local because season is a pointer obtained from this list.
        const auto events = EventWindows::GetEventTimeInfoList(false);
        const auto* season = isShown && IsOpen() ? events.GetPlayable(MstEventTypeEnum::SeasonChallenge) : nullptr;
        const auto row = season ? Master().Get<MstSeasonChallengeRecord>().Get(season->EventId) : nullptr;
        const bool isCounted = row && GetStaminaData(Stamina);
        const int64_t now = isCounted ? GetCurrentStamina(Stamina) : 0;
        UIUtil::SetDisplay(_openEffect, season != nullptr);
        // Exactly enough will do: at a cost of 10, a stamina of 10 shows the balloon and 9 does
        // not.
        UIUtil::SetDisplay(_playableBalloon, isCounted && now >= row->UseStamina);
        UIUtil::SetDisplay(_apRoot, isCounted);
        if (isCounted)
            _staminaText->Text = std::to_string(now) + "/" + std::to_string(GetMaxStamina(Stamina));
        // The sound follows the button's lock alone; it stays Fix even while no season is on.
        UIUtil::SetButtonSeType(GetButton(), isShown && IsOpen() ? SeMap::SystemType::Fix : SeMap::SystemType::Lock);
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_openEffect, _playableBalloon, _apRoot, _staminaText));
    }

    Handle<SceneObject> _openEffect, _playableBalloon, _apRoot;
    Handle<Label> _staminaText;
};

HOVRA_COMPONENT(SeasonChallengeButton)

} // namespace App
