/*
 * Builds the closing picture of a world layer, shows it and offers to share it. Play picks the
 * characters and loads background, frame text and portraits behind the loading screen, then plays
 * the animation, saves a screenshot, waits for a tap and goes on to the upload questions.
 * GetCharas and GetEndingText are static and work from the setting and master data alone. What was
 * loaded stays in members until WhenDestroyed gives it back.
 */
#include "quest/ending/WorldLayerResultPicture.hpp"

#include "art/sprites/SpriteManager.hpp"
#include "assets/AssetManager.hpp"
#include "core/Message.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "data/queries/map/MstKingSignRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldLayerResultPicture)

using Route = MstDestinyRouteTypeFlags;
using Words = MstMessageTypeEnum;

namespace
{

// Gives a pair: the ending row for this style on the chosen route, and whether that row is a
// general one and not the style's own. GetEndingText relies on the second part.
auto EndingOf(int64_t styleId, const WorldLayerResultPicture::Setting& setting, const MasterdataAccessor& master)
{
    return GetRecord(master.Get<MstWorldLayerEndingRecord>(), setting.WorldLayerId, styleId, setting.RouteType, master);
}

// Starts with the default face. For a glad character Pose and then Smile replace it where they
// exist; the loop doesn't stop at the first, so Smile wins over Pose. Characters flagged by
// CheckFacialChangeNg keep the default.
int64_t GetFace(int64_t charaId, int64_t bodyId, bool isGlad)
{
    using enum MstDramaCharaFaceTypeEnum;
    const auto faces = Master().Get<MstDramaCharaFaceRecord>();
    int64_t face = FieldOf(GetFaceFirstRecord(faces, bodyId, Default), &MstDramaCharaFaceRecord::Id);
    if (isGlad && !Bonds::CheckFacialChangeNg(charaId))
        for (const auto type : {Pose, Smile})
            if (const auto glad = GetFaceFirstRecord(faces, bodyId, type))
                face = glad->Id;
    return face;
}

} // namespace

void WorldLayerResultPicture::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_root, _charaLeftRoot, _charaCenterRoot, _charaRightRoot, _nullFrame, _imgBg, _toBeContinuedText, _anim));
}

void WorldLayerResultPicture::WhenDestroyed()
{
    // Portraits are entered in the list when they are requested, so those that failed or were
    // still loading are released here too.
    for (const auto& portrait : _portraits)
        portrait.Chara->Release();
    if (_background)
        _background->Unload();
}

// ---- what is on it

WorldLayerResultPicture::Charas WorldLayerResultPicture::GetCharas(
    const Setting& setting, const MasterdataAccessor& master)
{
    const int64_t joined = CharaOf(setting.GetStyleId, master);
    const auto ending = EndingOf(setting.GetStyleId, setting, master).first;
    // The fixed cast is taken only if both ids are set and all three characters differ; otherwise
    // the picture falls back to those who fought best.
    if (ending && ending->FixLeftCharaId >= 1 && ending->FixCenterCharaId >= 1
        && ending->FixLeftCharaId != ending->FixCenterCharaId && ending->FixLeftCharaId != joined
        && ending->FixCenterCharaId != joined)
        return {ending->FixLeftCharaId, ending->FixCenterCharaId, joined, true};
    std::vector<int64_t> crew{CharaOf(setting.BattleMvpStyleId, master), CharaOf(setting.BattleSubMvpStyleId, master)};
    std::erase(crew, joined); // nobody is there twice, in another coat
    // Filled up with 0 so that both places can be read. If the best two are 7 and 9 and 7 is also
    // the one who joined, {9} becomes {9, 0}: 9 stands on the left and the centre stays empty.
    crew.resize(2);
    return {crew[0], setting.AllDestinyWordEvolution ? crew[1] : 0, joined};
}

std::string WorldLayerResultPicture::GetEndingText(const Setting& setting, const MasterdataAccessor& master)
{
    const auto joined = EndingOf(setting.GetStyleId, setting, master).first;
    auto [best, isForAnybody] = EndingOf(setting.BattleMvpStyleId, setting, master);
    if (setting.AllDestinyWordEvolution && setting.BattleSubMvpStyleId >= 1)
    {
        // The second best fighter's line is preferred only when the best one has just a general
        // line and the second has one of their own.
        const auto [second, isSecondForAnybody] = EndingOf(setting.BattleSubMvpStyleId, setting, master);
        if (isForAnybody && !isSecondForAnybody)
            best = second;
    }
    const std::string text = FieldOf(joined, &MstWorldLayerEndingRecord::Text);
    // With one of the rows missing, or the same row for both, there is nothing to join, and the
    // text of the one who joined stands alone; otherwise a general line would be printed twice.
    if (!joined || !best || best == joined)
        return text;
    const std::string other = best->Text;
    // PrevFlag of the fighter's row sets the order: below 1 the line of the one who joined comes
    // first, from 1 up the fighter's does.
    return best->PrevFlag < 1 ? text + " " + other : other + " " + text;
}

Routine WorldLayerResultPicture::LoadPlace(Setting setting)
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(setting.WorldLayerId);
    // Without a layer or a route there are no paths to choose from, so the picture goes on with
    // neither background nor frame.
    if (!layer || setting.RouteType == Route::Invalid)
        co_return;
    const bool isA = setting.RouteType == Route::A;
    const auto background = AssetManager::Instance()->Load<Picture>(
        SpriteManager::GetDramaBackgroundPath(isA ? layer->EndingAPictureBgPath : layer->EndingBPictureBgPath));
    const auto frame = AssetManager::Instance()->Load<Template>(
        "2D/WorldLayer/Result/Prefab/" + (isA ? layer->EndingAPictureFramePath : layer->EndingBPictureFramePath));
    // Kept before the first wait, so that WhenDestroyed can unload it even if the object goes away
    // during loading. Both loads have been requested by now, and the frame needn't wait for the
    // background to finish.
    _background = background;
    co_yield background;
    if (!background->IsError())
        _imgBg->SetPicture(background->Result());
    co_yield frame;
    if (!frame->IsError())
    {
        const auto object = Instantiate(frame->Result(), _nullFrame);
        if (const auto label = object->GetInChildren<Label>(true))
            label->Text = GetEndingText(setting, Master());
    }
    // The frame is only a template: once a copy hangs under _nullFrame, or loading has failed, it
    // isn't needed any more. The background is different, as the image goes on showing it.
    frame->Unload();
}

void WorldLayerResultPicture::RequestPortrait(int64_t charaId, SceneObject* root, bool isGlad)
{
    const auto bodies = Master().Get<MstDramaCharaBodyRecord>();
    const auto body = charaId > 0 ? GetRecordByCharaId(bodies, charaId, MstDramaCharaBodyTypeEnum::KneeUp) : nullptr;
    if (!body)
        return;
    // The face is looked up under the body whose faces this one shares, while the portrait itself
    // is requested with its own body id.
    const int64_t face = GetFace(charaId, GetFaceShareBodyId(bodies, body->Id), isGlad);
    _portraits.push_back({DramaCharaManager::Instance()->GetDramaChara(body->Id, {face}), root});
}

Routine WorldLayerResultPicture::LoadPortraits(Charas charas, bool isGlad)
{
    RequestPortrait(charas.Right, _charaRightRoot, isGlad);
    RequestPortrait(charas.Left, _charaLeftRoot, isGlad);
    RequestPortrait(charas.Center, _charaCenterRoot, isGlad);
    // Goes over a copy, since the routine is suspended inside the loop and its iterators mustn't
    // depend on the member meanwhile. All portraits were requested above, so waiting for one
    // doesn't hold up the loading of the next.
    for (const auto& [chara, root] : std::vector<Portrait>(_portraits))
    {
        while (!chara->IsLoaded() && !chara->IsError()) // who can't be shown is left out
            co_yield Frame();
        if (const auto portrait = chara->IsLoaded() ? chara->Build(chara->FaceIds().front(), root) : nullptr)
            portrait->SetVisible(true);
    }
}

// ---- the picture

Routine WorldLayerResultPicture::Play(Setting setting)
{
    const auto& master = Master();
    const Charas charas = GetCharas(setting, master);
    setting.TapScreen->Dismiss(false);
    UIUtil::SetDisplay(_toBeContinuedText, !charas.IsFixed);
    UIUtil::SetDisplay(_root, true); // behind the loading screen: nobody can be put into a hidden picture
    co_yield LoadPlace(setting);
    co_yield LoadPortraits(charas, setting.AllDestinyWordEvolution);
    NowLoading::Instance()->Hide();
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    // Taken after the animation and before the tap screen comes up, so that its prompt isn't in
    // the picture.
    CaptureScreenButton::SaveScreenShot();
    setting.TapScreen->Show({.HideTapTop = true});
    co_yield setting.TapScreen->WaitForTap();
    setting.TapScreen->Dismiss(false);
    co_yield AskUpload(setting);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
}

Routine WorldLayerResultPicture::AskUpload(Setting setting)
{
    const auto ask = [](Words title, Words message)
    {
        const auto dialog = MakeQuestion(title, Message::Get(message));
        dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
        return DialogManager::Ask(dialog);
    };
    auto pressed = co_await ask(Words::Congratulations, Words::AskYourUploadEnding);
    // The loop goes round as long as the player wants another try. A No to the first question
    // shows the cancel notice and still leads to the second one; after a successful upload the
    // notice is left out, but the question comes all the same.
    do
    {
        if (pressed != Dialog::ButtonType::Yes || !co_await Upload(setting))
            co_yield DialogManager::OpenNotice("", Message::Get(Words::CancelUpload));
        pressed = co_await ask(Words::TitleUploadAgain, Words::MsgUploadAgainAsk);
    } while (pressed == Dialog::ButtonType::Yes);
}

// The film first, if there is one, and then the picture.
Reply<bool> WorldLayerResultPicture::Upload(Setting setting)
{
    using Result = SnsManager::ShareResult;
    const auto& master = Master();
    const int64_t destinyId =
        FieldOf(master.Get<MstWorldLayerRecord>().Get(setting.WorldLayerId), &MstWorldLayerRecord::DestinyId);
    const auto ending =
        setting.KeyCharaDramaComplete ? MstDestinyEndingTypeEnum::KeyCharaComplete : MstDestinyEndingTypeEnum::Normal;
    const auto film = SnsContents::GetDestinyEndingMovie(destinyId, setting.RouteType, ending);
    // An empty path means that there is no film to share; the point for sharing is then requested
    // directly. Both ways give the same kind of result, and anything but success ends here, before
    // the picture is offered.
    const auto filmed = film.FilePath.empty() ? co_await SnsManager::ForceGetShareMoviePoint(film.MessageType)
                                              : co_await SnsManager::ShareMovie(film);
    if (filmed != Result::Success)
        co_return false;
    const auto sign = GetRecordByDestinyId(master.Get<MstKingSignRecord>(), destinyId);
    // Without a sign for this destiny, or if the player doesn't hold it, nothing matches and the
    // image is requested with route number 0.
    const auto known =
        FindFirst(Hub()->User().KingSigns, [&sign](const auto& held) { return sign && held.KingSignId == sign->Id; });
    const auto shared = co_await SnsManager::ShareScreenShot(
        SnsContents::GetDestinyEndingImage(destinyId, known ? known->RouteNo : 0, setting.RouteType, ending),
        Words::MsgTweetAndPictureAsk);
    co_return shared == Result::Success;
}

} // namespace App
