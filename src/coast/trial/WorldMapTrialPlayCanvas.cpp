/*
 * Runs the screen for trying on coats, from its entrance to the answer that Show hands back. Begin
 * fills the list and the character; a tap on a row starts Play, which runs the story, reports it
 * to the server and reads the list anew. TellResult follows a success and may lead on to a draw.
 * Leave stores the draw's id and raises _isClosed, which Show looks at once a frame. _steps is
 * shared by the grid and the character, so ShowList has to come before SetCharacter.
 */
#include "coast/trial/WorldMapTrialPlayCanvas.hpp"

#include "art/living/SpineCharaAnimation.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/Lottery.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/style/Styles.hpp"
#include "kit/coast/WorldMapLoading.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/audio.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapTrialPlayCanvas)

namespace
{

constexpr float VoiceFadeTime = 0.5f; // seconds

// The first row with an id above 0; Begin leaves the list and character alone when there is none.
Ref<const MstTrialPlaySettingRecord> GetSetting()
{
    return Master().Get<MstTrialPlaySettingRecord>().Find([](const auto& row) { return row.Id > 0; });
}

// Ids of 0 or less stand for nobody and give an empty name without a lookup.
std::string GetCharaName(int64_t charaId)
{
    return charaId > 0 ? FieldOf(Master().Get<MstCharaRecord>().Get(charaId), &MstCharaRecord::DisplayName) : "";
}

} // namespace

Reply<int64_t> WorldMapTrialPlayCanvas::Show(Handle<SceneObject> parent, Callback<Routine(int64_t gachaId)> goToDraw)
{
    const auto canvas = Instantiate<WorldMapTrialPlayCanvas>(Template::Find("coast/TrialPlay"), parent);
    canvas->_goToDraw = std::move(goToDraw);
    while (canvas && !canvas->_isClosed)
        co_yield Frame();
    // The canvas can be destroyed from elsewhere during the wait; that counts as going back,
    // without a draw.
    if (!canvas)
        co_return 0;
    // Read before Destroy, since the id lives in the canvas.
    const int64_t gachaId = canvas->_gachaId;
    canvas->GetSceneObject()->Destroy();
    co_return gachaId;
}

void WorldMapTrialPlayCanvas::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _headerText, _spotNameText, _messageText, _charaNameText, _emptyTextObj,
        _charaMessageWindow, _backgroundImage, _spineRoot, _endlessGrid, _animation, _backButton, _sideMenu));
}

void WorldMapTrialPlayCanvas::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &WorldMapTrialPlayCanvas::OnTapBack});
    _endlessGrid->OnUpdateItem().AddListener({this, &WorldMapTrialPlayCanvas::UpdateItem});
}

void WorldMapTrialPlayCanvas::EachFrame()
{
    Screen::EachFrame();
    // Set anew each frame because IsIdle changes as routines come and go. Without _goToDraw the
    // menu stays hidden.
    UIUtil::SetDisplay(_sideMenu, _goToDraw && IsIdle());
}

Routine WorldMapTrialPlayCanvas::Begin()
{
    _sideMenu->Initialize({.OpenCommonMenu = {this, [this] { _sideMenu->Show(); }}});
    if (const auto setting = GetSetting())
    {
        for (const auto& text : {_headerText, _spotNameText})
            UIUtil::SetText(text, setting->DisplayName);
        SpriteManager::SetWorldMapBackImage(_backgroundImage, setting->BackgroundId, _backLoadInfo);
        ShowList();
        // The voice belongs to the entrance; after a story Play passes false, and the new line is
        // shown in silence.
        SetCharacter(true);
    }
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Default");
}

void WorldMapTrialPlayCanvas::OnTapBack()
{
    Do({this, [this] { return Leave(0); }});
}

// The order matters: Show destroys the canvas once it sees _isClosed, so the id is stored first
// and the flag waits for "Out" to finish. An id of 0 means no draw.
Routine WorldMapTrialPlayCanvas::Leave(int64_t gachaId)
{
    _gachaId = gachaId;
    AudioManager::StopVoiceAll(VoiceFadeTime);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    _isClosed = true;
}

// ---- what is there

void WorldMapTrialPlayCanvas::ShowList()
{
    _steps = GetPlayableTrialPlayRecord();
    UIUtil::SetDisplay(_emptyTextObj, _steps.empty());
    // The grid asks UpdateItem for cells by index into _steps, so the new list and its count must
    // be in place before the forced update.
    _endlessGrid->SetMaxItemCount(int(_steps.size()));
    _endlessGrid->ForceUpdateItems();
}

void WorldMapTrialPlayCanvas::UpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<WorldMapTrialPlayItem>();
    // A negative index turns into a huge size_t, so this one comparison turns away both ends of
    // the range.
    if (!item || size_t(index) >= _steps.size())
        return;
    item->OnTapItem = {
        this, [this](Ref<const MstTrialPlayRecord> step) { Do({this, [this, step] { return Play(step); }}); }};
    item->Initialize(_steps[size_t(index)]);
}

// Picks one of the playable coats at random for the message, the figure and the voice, or falls
// back on the setting's defaults when there are none.
void WorldMapTrialPlayCanvas::SetCharacter(bool playVoice)
{
    if (_steps.empty())
    {
        const auto setting = GetSetting();
        Say(GetCharaName(setting->DefaultCharaId), setting->DefaultMessage);
        // Zeros for both animations make ShowPerson play the default face.
        ShowPerson(setting->DefaultSpineImageId, 0, 0);
        return;
    }
    const auto& step = _steps[size_t(Lottery::Random(int64_t(_steps.size())))];
    // A step's Id is the key of its coat's set; the number of the step within the set is
    // step->Step.
    const auto trial = Master().Get<MstTrialPlaySetRecord>().Get(step->Id);
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(trial->StyleId);
    Say(GetCharaName(FieldOf(style, &MstPlayerStyleRecord::CharaId)), trial->Message);
    ShowPerson(trial->SpineImageId, trial->BodyAnimationId, trial->FaceAnimationId);
    // A voice goes with a visible line: with an empty message nothing is spoken, even if a voice
    // id is there.
    if (trial->Message.empty() || trial->VoiceId < 1 || !playVoice)
        return;
    AudioManager::StopVoiceAll();
    AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Style, trial->VoiceId);
}

void WorldMapTrialPlayCanvas::Say(const std::string& name, const std::string& message)
{
    UIUtil::SetDisplay(_charaMessageWindow, !message.empty());
    UIUtil::SetText(_charaNameText, name);
    UIUtil::SetText(_messageText, StringDefine::ReplaceHeroName(message, Hub<Belongings>()->GetHeroName()));
}

void WorldMapTrialPlayCanvas::ShowPerson(int64_t spineId, int64_t bodyAnimationId, int64_t faceAnimationId)
{
    // The exchange stores the new id while comparing the old one. Going from 0 to 12 loads; a
    // second call with 12 returns here and leaves the figure as it is.
    if (spineId == std::exchange(_spineId, spineId))
        return;
    // A load still under way for the previous figure must not arrive later and put a second one
    // beside the new.
    _spineLoadInfo.Cancel();
    if (_person)
        _person->Destroy();
    const auto show = [this, bodyAnimationId, faceAnimationId](const SpineManager::Load& load)
    {
        if (!load || !load->Result())
            return;
        _person = Instantiate(load->Result(), _spineRoot);
        const auto animation = _person->Get<SpineCharaAnimation>();
        // Both ids are needed for the coat's own pose: 3 and 0 give the default face, just as 0
        // and 0 do.
        if (animation && bodyAnimationId > 0 && faceAnimationId > 0)
            animation->Play(bodyAnimationId, faceAnimationId, false);
        else if (animation)
            animation->PlayFaceAnim(MstDramaCharaFaceTypeEnum::Default);
    };
    SpineManager::LoadSpineBySpineId(spineId, SpineManager::Type::Normal, _spineLoadInfo, {this, show});
}

// ---- trying one on

Routine WorldMapTrialPlayCanvas::Play(Ref<const MstTrialPlayRecord> step)
{
    // The music's state is saved before it is stopped, because the end of the story resumes it
    // from there.
    AudioManager::SaveBundleBgmPlayInfo();
    AudioManager::StopBgmAll();
    AudioManager::StopVoiceAll(VoiceFadeTime);
    const auto trial = Master().Get<MstTrialPlaySetRecord>().Get(step->Id);
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(trial->StyleId);
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(step->DramaSceneId);
    co_yield WorldMapLoading::Show({.EmblemId = FieldOf(style, &MstPlayerStyleRecord::EmblemId),
        .Category = _headerText->Text,
        .Title = FieldOf(scene, &MstDramaSceneRecord::TitleName),
        .Place = Message::Get(MstMessageTypeEnum::TrialPlayTitle)});
    // Passing _root lets the story hide the screen while it plays.
    co_yield DramaManager::Instance()->PlayToEnd(
        Hub<DramaSettings>()->CreateDramaSetting(0, {}, step->DramaSceneId), {.Screen = _root});

    // The reply is awaited before ShowList, so that the list can move on to the coat's next step.
    // A failure is told to the player, and the screen is still restored.
    const auto answer = co_await Hub<Styles>()->SendReadTrialPlay(step->Id, step->Step);
    co_yield DialogManager::TellFailure(answer);
    AudioManager::PlayBundleBgmBySaveInfo(BgmMap::BundleCue::Bgm_WorldQuest_01);
    ShowList();
    SetCharacter(false);
    // The list and the character are renewed before the loading screen lifts, so the player
    // doesn't watch them change.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    if (IsSuccess(answer))
        co_yield TellResult(step);
}

Routine WorldMapTrialPlayCanvas::TellResult(Ref<const MstTrialPlayRecord> step)
{
    // A step without a reward record skips the window and goes on to the check for the last step.
    if (const auto reward = Master().Get<MstRewardRecord>().Get(step->RewardId))
        co_yield ResultItemGet::Show({CreateItemModel(reward)}, ResultItemGet::DispMode::QuestClear, "");
    const auto trial = Master().Get<MstTrialPlaySetRecord>().Get(step->Id);
    // With a highest step of 3, steps 1 and 2 end here and step 3 goes on to ask about the draw.
    if (step->Step != GetMaxStep(trial, Master()))
        co_return;
    // On yes, a given _goToDraw takes over and the canvas stays open beneath it; otherwise Leave
    // closes the canvas and Show returns the draw's id.
    if (co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::ConfirmWindow),
            Message::Get(MstMessageTypeEnum::TrialPlayRecommendGachaMessage)))
        co_yield _goToDraw ? _goToDraw(trial->TranslateGachaId) : Leave(trial->TranslateGachaId);
}

} // namespace App
