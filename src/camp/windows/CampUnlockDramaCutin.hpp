#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "bond/StoryMarks.hpp"
#include "camp/CampWork.hpp"
#include "camp/windows/StoryConditionIcons.hpp"
#include "dialogs/SkipScreen.hpp"
#include "dialogs/TapScreen.hpp"

namespace App
{

// Somebody has something new to tell, or there is something for the pot: camp/UnlockCutin.json
class CampUnlockDramaCutin final : public QelComponent
{
public:
    struct Setting
    {
        MstQuestDifficultyEnum Difficulty{};
        int64_t WorldLayerId = 0;
        int64_t CharaId = 0, StyleId = 0; // whose picture it shows; the style's if there is one
        int64_t DramaSceneId = 0;
        std::string TitleText;
        DramaRewardType RewardType = DramaRewardType::None;
    };

    void Setup(Setting setting);
    Routine StartIn(); // ends when it has gone again

private:
    void Bind(SceneFields& fields) override;
    void ShowPicture();
    void ShowReward();

    Handle<SceneObject> _root, _objRewardAbility;
    StoryMarks _marks;
    StoryConditionIcons _conditionIcons;
    Handle<Label> _title;
    Handle<Image> _charaImage;
    std::vector<Handle<SceneObject>> _rewards; // for something that comes back, for Knots, for a dish
    Handle<ClipPlayer> _anim; // "Default", "Out"
    Handle<SkipScreen> _skipScreen;
    Handle<TapScreen> _tapScreen;

    Setting _setting;
    SpriteManager::LoadInfo _loadInfo;
    int64_t _styleId = 0, _charaId = 0; // whose picture is there
};

} // namespace App
