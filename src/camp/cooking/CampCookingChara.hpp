#pragma once
#include "audio/CueMaps.hpp"
#include "core/QelComponent.hpp"
#include "drama/keyword/BondCharaGauge.hpp"
#include "drama/portrait/PortraitSlot.hpp"
#include "records/master/camp.hpp"

#include <array>

namespace App
{

// One of those who have cooked, as stories show them.
class CampCookingChara final : public QelComponent
{
public:
    struct Setting
    {
        int64_t CharaId = 0, FaceId = 0;
        float Duration = 0; // of another face
        float OffsetY = 0; // how far the picture is moved
        VoiceMap::BundleCharaCue VoiceCueId{}; // with the first line
        MstCampCookingEmotionEnum EmotionType{};
    };

    std::string CharaName;

    void LoadChara(int64_t bodyId, const List<int64_t>& faceIds, std::string charaName);
    bool IsSetupFinished() const { return _portrait.IsReady(); } // also when there is no picture of them
    Routine SetChara(Setting setting); // the first one lets them come
    void HideEmotion();
    void PlayTreat(); // they thank for the meal

private:
    void Bind(SceneFields& fields) override;
    void SetEmotion(MstCampCookingEmotionEnum type);

    Handle<SceneObject> _root, _charaRoot, _nullChara;
    Handle<Image> _charaBack, _charaFront; // have the body's picture, too
    Handle<SceneObject> _effShock, _effHeart, _effJoy;
    PortraitSlot _portrait;
    bool _isHere = false; // has said a line
    Setting _setting;
    MstCampCookingEmotionEnum _latestEmotionType = MstCampCookingEmotionEnum::None;
};

// Both of them side by side, and how much closer it brings them.
class CampCookingCharaLayout final : public QelComponent
{
public:
    static constexpr size_t CookingCharaNum = 2;

    struct CookingCharaData
    {
        int64_t AddBondValue = 0;
        List<Ref<const MstCampCookingEpisodeRecord>> EpisodeRecords; // the lines, in their order
        Ref<const MstCampCookingCharaInfoRecord> CharaInfoRecord;
    };

    void Load(std::vector<CookingCharaData> charaDatas); // of two
    Routine WaitLoad();
    void PlayStart(size_t index);
    CampCookingChara& GetCookingChara(size_t index) { return *_cookingCharas.at(index); }
    void StartBondUp(size_t index);
    void EndBondUp(size_t index) { _bondCharas[index]->PlayOut(); }
    void SkipBondUp(size_t index) { _bondCharas[index]->SkipBondUp(); }
    bool IsPlayingBondUp(size_t index) const { return _bondCharas[index]->IsPlaying(); }
    void PlayTreat();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_cookingCharas, _bondCharas, _anim)); }
    void WhenCreated() override;

    std::array<Handle<CampCookingChara>, CookingCharaNum> _cookingCharas;
    std::array<Handle<BondCharaGauge>, CookingCharaNum> _bondCharas;
    std::array<Handle<ClipPlayer>, CookingCharaNum> _anim; // "Default"
    std::vector<CookingCharaData> _charaDatas;
};

} // namespace App
