/*
 * Opens the ranking window for the kind of event whose button was tapped. Each button's method
 * names a record type and an event type, and the shared template finds the event in the master
 * data and passes both on to the list.
 */
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "rankings/RankingList.hpp"
#include "records/master/escape.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

// The ranking of each kind of event, of the last one that has begun: scenes/GalleryRankings.
class GalleryRankings final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_window));
        fields.BindOperations(this,
            NAMED(&GalleryRankings::ShowRescue, &GalleryRankings::ShowEscape, &GalleryRankings::ShowWall,
                &GalleryRankings::ShowSeason, &GalleryRankings::ShowPast));
    }

    void ShowRescue() { Show<MstRescueRecord>(MstEventTypeEnum::Rescue); }
    void ShowEscape() { Show<MstEscapeRecord>(MstEventTypeEnum::Escape); }
    void ShowWall() { Show<MstWdRecord>(MstEventTypeEnum::WallDefense); }
    void ShowSeason() { Show<MstSeasonChallengeRecord>(MstEventTypeEnum::SeasonChallenge); }
    // Past rankings open on the rescue events; the flag is what sets this apart from `ShowRescue`.
    void ShowPast() { Show<MstRescueRecord>(MstEventTypeEnum::Rescue, true); }

    template <class Event>
    void Show(MstEventTypeEnum type, bool isPast = false)
    {
        int64_t eventId = 0;
        // A later match overwrites an earlier one, so the last begun record in table order wins:
        // if 1 and 2 have begun and 3 hasn't, the id is 2. It stays 0 when none has begun.
        for (const Event& event : Master().Get<Event>())
            if (event.Id > 0 && event.Start <= TimeUtil::ServerTime())
                eventId = event.Id;
        Run(RankingList::Show(_window, {.EventType = type, .EventId = eventId, .IsPast = isPast}));
    }

    Handle<SceneObject> _window;
};

HOVRA_COMPONENT(GalleryRankings)

} // namespace App
