/*
 * Records the album picture that belongs to a film, then plays the film with the menu switched to
 * its movie mode. The normal end and Skip both go through CloseMovieMenu, which brings the menu
 * back to normal mode. Skip hides the film first and then the menu.
 */
#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"
#include "drama/overlay/DramaMovie.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaUI.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"

namespace App
{

// A film plays. One that the album has counts as seen, also when it is skipped.
class DramaControlMovie final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Play(command->Movie, forceSkip));
    }

    Routine Play(Ref<const DramaCommandMovie> movie, bool forceSkip)
    {
        if (!movie)
            co_return;
        const MasterdataAccessor& master = Master();
        // Comes before the skip check and the look for the screen parts, because the album entry
        // must not depend on the film being shown. A film without a picture adds nothing.
        if (const auto still = GetStillRecord(master.Get<MstMovieFileRecord>().Get(movie->MovieId), master))
            DramaManager::Instance()->AddStillId(still->Id);
        const Handle<DramaSystem> drama = DramaSystem::Instance();
        const auto part = drama->DramaMovie();
        const auto ui = drama->DramaUI();
        if (forceSkip || !part || !ui)
            co_return;
        // The normal options are hidden before the mode changes, and CloseMovieMenu does the same
        // in reverse: movie options away, then Normal.
        co_yield ui->ForceHideOptionLayout();
        ui->SetMode(DramaUI::Mode::Movie);
        co_yield part->Play(movie);
        co_yield CloseMovieMenu();
    }

    // Static and free of the command's data, so Play and Skip can share it. Without a menu there
    // is nothing to put back.
    static Routine CloseMovieMenu()
    {
        const auto ui = DramaSystem::Instance()->DramaUI();
        if (!ui)
            co_return;
        co_yield ui->ForceHideOptionMovieLayout();
        ui->SetMode(DramaUI::Mode::Normal);
    }

    bool IsSkipEnable() const override { return true; }
    Routine Skip(bool immediately) override
    {
        if (const auto part = DramaSystem::Instance()->DramaMovie())
            co_yield part->ForceHide(immediately);
        co_yield CloseMovieMenu();
    }
};

DRAMA_COMMAND(Movie, DramaControlMovie)

} // namespace App
