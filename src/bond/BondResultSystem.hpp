#pragma once
#include "bond/BondResultManager.hpp"
#include "core/actor/SerializedSingletonActor.hpp"

namespace App
{

// The pages of the scene BondResult, one after the other.
class BondResultSystem final : public SerializedSingletonActor<BondResultSystem>
{
public:
    enum class PlayMode
    {
        GetKeyword,
        WorldLayerBondUp,
        StoryProgress,
        Awakening
    };

    struct Setting
    {
        struct ResultSetting
        {
            PlayMode Mode{};
            int64_t WordsLayerId = 0; // in whose part of the book they stand
            List<int64_t> KeywordList;
            BondStoryResult::Setting ProgressSetting; // of an awakening, too
            ResultWorldLayerBondUp::Setting WorldLayerBondUpSetting;
            int64_t BeforeCharaLvMax = 0, AfterCharaLvMax = 0;
        };

        int64_t WorldLayerId = 0;
        std::optional<BgmMap::BundleCue> RequestBgmCue;
        std::vector<ResultSetting> ResultSettings;

        bool HasKeywords() const;
    };

    BondResultSystem() : SerializedSingletonActor(ActorGroup::System) {}

    void Setup(Setting setting); // the first page stands then, hidden
    void Play() { Run(Show()); }
    bool IsFinished() const { return _isFinished; }

private:
    void Bind(SceneFields& fields) override;
    bool CheckNext(); // prepares the next page that there is
    Routine Show();
    Routine ShowKeywords();
    Routine ShowWorldLayerBondUp();
    void PlayBgm();

    Handle<SceneObject> _pageRoot;
    Ref<const Template> _storyResultTemplate, _worldLayerBondUpTemplate;

    Setting _setting;
    size_t _currentSettingIndex = 0; // of the page after this one
    Handle<SceneObject> _page; // the one that is shown; none for the book's
    bool _isPageOver = false, _isFinished = false;
};

} // namespace App
