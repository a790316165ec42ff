/*
 * Makes the record book button glow and offers a shortcut to the bookmark list when a bookmark is
 * usable. Initialize computes this once into _useableBookmark, and both the shortcut's display and
 * the clip follow from that flag.
 */
#include "data/rules/map/StoryMaps.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "menus/home/HomeButton.hpp"
#include "menus/home/VarnelEntry.hpp"
#include "records/master/map.hpp"

#include <algorithm>

namespace App
{

// The way to the record book. It glows while a bookmark can be used.
class VarnelButton final : public HomeButton
{
public:
    void Initialize(bool isOpen, const std::string& lockMessage) override
    {
        HomeButton::Initialize(isOpen, lockMessage);
        // Stops at the first usable layer, so the bookmark calculation is not run for the rest.
        _useableBookmark = std::ranges::any_of(Hub<StoryMaps>()->GetReachedWorldLayer(false), &IsBookmarkUsable);
        UIUtil::SetDisplay(_bookmarkButton, _useableBookmark);
        PlayAnimation();
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_animation, _bookmarkButton));
    }

    void WhenCreated() override
    {
        HomeButton::WhenCreated();
        UIUtil::AddListener(_bookmarkButton, {this, [this] { GoTo(VarnelEntry{.OpensBookmarkList = true}); }});
    }

    // Starts the clip again on each enabling. Before Initialize the flag is still false, which
    // gives "Default".
    void WhenEnabled() override { PlayAnimation(); }

    void PlayAnimation() { UIUtil::PlaySafe(_animation, _useableBookmark ? "Active" : "Default"); }

    // A layer without a map of the Another difficulty is ruled out before the calculation is
    // asked; an empty result also counts as not usable.
    static bool IsBookmarkUsable(int64_t worldLayerId)
    {
        const auto another = GetRecord(Master().Get<MstMapRecord>(), worldLayerId, MstQuestDifficultyEnum::Another);
        const auto result = another ? Hub<Destinies>()->CalcBookmarkCheck(worldLayerId) : nullptr;
        return result && result->UseBookmarkStatus == CalcBookmark::CalcResult::UseBookmarkStatusEnum::Usable;
    }

    Handle<ClipPlayer> _animation; // "Default", "Active"
    Handle<AppButton> _bookmarkButton; // there while one can be used
    bool _useableBookmark = false;
};

HOVRA_COMPONENT(VarnelButton)

} // namespace App
