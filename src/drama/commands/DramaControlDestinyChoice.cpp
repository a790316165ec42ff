/*
 * Puts the question of the destiny that belongs to the story's world layer, and holds the routine
 * until it is answered. The story's camera, message window and view go away in turn, the choice
 * manager is polled, and the view comes back once the answer is stored. Skipped or asked without
 * its screen, it takes route A, so both paths end in the same storing step.
 */
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "records/master/destiny.hpp"

namespace App
{

// The Question: the story steps back until there is an answer.
class DramaControlDestinyChoice final : public IDramaControl
{
    using Route = MstDestinyRouteTypeFlags;

    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Ask(command->DestinyChoice, forceSkip));
    }

    Routine Ask(Ref<const DramaCommandDestinyChoice> question, bool forceSkip)
    {
        const auto story = DramaSystem::Instance();
        const auto destiny = story ? GetDestinyRecord(Master(), story->GetSetting()->WorldLayerId) : nullptr;
        if (!question || !destiny)
            co_return;
        const auto manager = DestinyChoiceManager::Instance();
        // Route A stands in for an answer here, so that later commands find a route stored even
        // though nothing was shown.
        if (forceSkip || !manager || !DestinyChoiceSystem::Exists())
        {
            Answer(*destiny, Route::A);
            co_return;
        }
        UIUtil::SetDisplay(story->DramaCamera(), false);
        co_yield manager->PlayDestinyChoice();
        if (const auto talk = story->DramaTalk())
            co_yield talk->HideMessageWindow(0);
        story->SetVisible(false);
        // Looked at once per frame; the result below is read after this loop because it is the
        // player's answer from then on.
        while (!manager->IsDestinyChoiceFinished())
            co_yield Frame{};
        Answer(*destiny, manager->GetResult().ChoiceRouteType);
        UIUtil::SetDisplay(story->DramaCamera(), story->GetSetting()->IsAdvMode());
        story->SetVisible(true);
        manager->HideCanvases();
    }

    // From now on the story knows it, and so does whoever asked for the story.
    static void Answer(const MstDestinyRecord& destiny, Route answer)
    {
        const auto story = DramaManager::Instance();
        // A route without a record sets no flag, but the choice itself is still stored below.
        if (const auto route = GetRouteRecord(&destiny, answer, Master()))
            story->SetDramaFlag(route->RouteSaveDramaFlagId);
        story->SetChoiceDestinyRoute(destiny.Id, answer);
    }
};

DRAMA_COMMAND(DestinyChoice, DramaControlDestinyChoice)

} // namespace App
