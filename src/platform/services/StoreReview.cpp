/*
 * Leaves a line in the "review" note and ends after yielding one frame.
 */
#include "platform/services/StoreReview.hpp"

#include "platform/phone/Phone.hpp"

namespace App::StoreReview
{

Routine LaunchRequest()
{
    Phone::Note("review", "the player was asked what the game is worth");
    co_yield Frame{};
}

} // namespace App::StoreReview
