#include "engine/ClipPlayer.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "menus/home/HomeButton.hpp"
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
        _useableBookmark = std::ranges::any_of(Hub<StoryMaps>()->GetReachedWorldLayer(false), &IsBookmarkUsable);
        PlayAnimation();
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_animation));
    }

    void WhenEnabled() override { PlayAnimation(); }

    void PlayAnimation() { UIUtil::PlaySafe(_animation, _useableBookmark ? "Active" : "Default"); }

    static bool IsBookmarkUsable(int64_t worldLayerId)
    {
        const auto another = MasterdataAccessor::Instance().Get<MstMapRecord>().Find([worldLayerId](const auto& map)
            { return map.WorldLayerId == worldLayerId && map.QuestDifficultyType == MstQuestDifficultyEnum::Another; });
        const auto result = another ? Hub<Destinies>()->CalcBookmarkCheck(worldLayerId) : nullptr;
        return result && result->UseBookmarkStatus == CalcBookmark::CalcResult::UseBookmarkStatusEnum::Usable;
    }

    Handle<ClipPlayer> _animation; // "Default", "Active"
    bool _useableBookmark = false;
};

HOVRA_COMPONENT(VarnelButton)

} // namespace App
