/*
 * Puts the cooks' portraits on stage and drives their faces, voices, marks and bond gauges. The
 * layout works out from the lines which faces and body a cook needs and hands them to the
 * portrait. Once WaitLoad has ended, SetChara runs for a line; the first run also places and
 * reveals the portrait. The gauges stay hidden until StartBondUp. What SetChara was last given is
 * kept, and PlayTreat reads the voice's owner from it.
 */
#include "camp/cooking/CampCookingChara.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/chara.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CampCookingChara)
HOVRA_COMPONENT(CampCookingCharaLayout)

void CampCookingChara::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _charaRoot, _nullChara, _charaBack, _charaFront, _effShock, _effHeart, _effJoy));
}

void CampCookingChara::LoadChara(int64_t bodyId, const List<int64_t>& faceIds, std::string charaName)
{
    CharaName = std::move(charaName);
    // Makes the next SetChara an entrance again, with voice and picture, instead of a mere change
    // of face.
    _isHere = false;
    _portrait.Load(bodyId, faceIds);
}

Routine CampCookingChara::SetChara(Setting setting)
{
    _setting = setting;
    // The exchange reads the old flag and raises it in one go, so the first line after a load
    // falls through to the entrance, and later ones end in this branch without a voice.
    if (std::exchange(_isHere, true))
    {
        SetEmotion(setting.EmotionType);
        if (const auto chara = _portrait.GetChara())
            co_yield chara->ChangeFace(setting.FaceId, setting.Duration);
        co_return;
    }
    // The offset is added to the present position, so it must not run for each line: with 10,
    // three lines would lift the picture by 30.
    _charaRoot->GetTransform()->SetLocalPosition(
        _charaRoot->GetTransform()->LocalPosition() + Vector3(0, setting.OffsetY));
    UIUtil::SetDisplay(_root, true);
    const auto chara = _portrait.Show(_nullChara, setting.FaceId);
    for (Image* image : {_charaBack, _charaFront})
    {
        UIUtil::SetDisplay(image, bool(chara));
        if (chara)
            image->SetPicture(chara->BodyPicture());
    }
    AudioManager::PlayVoice(setting.CharaId, setting.VoiceCueId);
    SetEmotion(setting.EmotionType);
}

void CampCookingChara::SetEmotion(MstCampCookingEmotionEnum type)
{
    using Emotion = MstCampCookingEmotionEnum;
    // A repeated mark neither restarts nor sounds again: Heart, Heart, Joy plays two sounds. The
    // field starts at None, so a first None leaves here, too.
    if (std::exchange(_latestEmotionType, type) == type)
        return;
    UIUtil::SetDisplay(_effHeart, type == Emotion::Heart);
    UIUtil::SetDisplay(_effJoy, type == Emotion::Joy);
    UIUtil::SetDisplay(_effShock, type == Emotion::Shock);
    if (type == Emotion::Heart)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Mark_Heart);
    else if (type == Emotion::Joy)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Mark_Surprise);
    else if (type == Emotion::Shock)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Mark_Cloud);
}

void CampCookingChara::HideEmotion()
{
    for (SceneObject* mark : {_effHeart, _effJoy, _effShock})
        UIUtil::SetDisplay(mark, false);
}

void CampCookingChara::PlayTreat()
{
    // The id is 0 until SetChara has run, so a cook who said nothing keeps silent here.
    if (_setting.CharaId > 0)
        AudioManager::PlayVoice(_setting.CharaId, VoiceMap::BundleCharaCue::Cooking_End);
}

// ---- both of them

void CampCookingCharaLayout::WhenCreated()
{
    for (const auto& gauge : _bondCharas)
        UIUtil::SetDisplay(gauge, false);
}

void CampCookingCharaLayout::Load(std::vector<CookingCharaData> charaDatas)
{
    if (charaDatas.size() != CookingCharaNum)
        return;
    _charaDatas = std::move(charaDatas);
    const auto& master = Master();
    for (size_t i = 0; i < CookingCharaNum; ++i)
    {
        auto faceIds = List<int64_t>::Empty();
        Ref<const MstDramaCharaBodyRecord> body;
        for (const auto& line : _charaDatas[i].EpisodeRecords)
        {
            // Lines that share a face load it once: faces 7, 7, 9 give the list 7, 9, and the body
            // comes from 7, or from 9 if none is found for 7.
            if (std::ranges::count(faceIds, line->FaceId) > 0)
                continue;
            const auto face = master.Get<MstDramaCharaFaceRecord>().Get(line->FaceId);
            if (!face)
                continue;
            faceIds.push_back(face->Id);
            if (!body)
                body = master.Get<MstDramaCharaBodyRecord>().Get(face->DefaultBodyId);
        }
        _cookingCharas[i]->LoadChara(
            FieldOf(body, &MstDramaCharaBodyRecord::Id), faceIds, GetDisplayName(GetCharaRecord(body, master)));
    }
}

Routine CampCookingCharaLayout::WaitLoad()
{
    while (!std::ranges::all_of(_cookingCharas, [](const auto& chara) { return chara->IsSetupFinished(); }))
        co_yield Frame{};
}

void CampCookingCharaLayout::PlayStart(size_t index) { UIUtil::Restart(_anim[index], "Default"); }

void CampCookingCharaLayout::StartBondUp(size_t index)
{
    const CookingCharaData& cook = _charaDatas.at(index);
    UIUtil::SetDisplay(_bondCharas[index], true);
    _bondCharas[index]->Initialize(BondCharaGauge::PlayMode::Cooking, cook.AddBondValue,
        FieldOf(cook.CharaInfoRecord, &MstCampCookingCharaInfoRecord::CharaId));
    _bondCharas[index]->PlayUp();
}

void CampCookingCharaLayout::PlayTreat()
{
    for (const auto& chara : _cookingCharas)
        chara->PlayTreat();
}

} // namespace App
