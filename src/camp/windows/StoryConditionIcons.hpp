#pragma once
#include "engine/SceneFields.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "kit/icons/CharacterConditionIcon.hpp"

namespace App
{

// How far somebody's stories have come, as icons: a knot for each of their own, a face for each person who has to be
// heard first. All in one row, or the faces below when there are many.
class StoryConditionIcons
{
public:
    static constexpr size_t GridNumMax = 8;

    struct Setting
    {
        Handle<SceneObject> Parent; // of the icons
        MstQuestDifficultyEnum Difficulty{};
        int64_t WorldLayerId = 0, CharaId = 0;
        int64_t DramaSceneId = 0; // that could be heard now
    };
    void Show(const Setting& setting);
    void Clear();

    const StoryProgress::BondStoryProgressData& Progress() const { return _progressData; }
    void PlayNowOpen();
    void PlayNowOpenLoop();
    void SkipAnim();

    void Bind(SceneFields& fields);

private:
    void Add(SceneObject* row, const CharacterConditionIcon::Setting& setting);

    Handle<SceneObject> _gridCenterRoot, _gridTopRoot, _gridBottomRoot;
    Ref<const Template> _conditionIcon;
    StoryProgress::BondStoryProgressData _progressData;
    std::vector<Handle<CharacterConditionIcon>> _iconList;
};

} // namespace App
