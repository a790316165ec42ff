/*
 * Runs the window that asks a yes-or-no question about a story or a dish and passes the answer to
 * callbacks. StartIn picks the record, waits for the portrait, fills in the contents and plays
 * "In"; both ways out share PlayOut. The two record fields tell the Load and Show methods which
 * kind of question it is, so they must be set before those run. _inputIgnore holds back taps while
 * the window comes and goes.
 */
#include "camp/windows/CampMessageWindow.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(CampMessageWindow)

namespace
{

// No scene counts as no match, so callers needn't check for a dish first.
bool IsOfType(const MstDramaSceneRecord* scene, std::initializer_list<MstDramaSceneTypeEnum> types)
{
    return scene && std::ranges::count(types, scene->SceneType) > 0;
}

} // namespace

void CampMessageWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rootAnim, _destinyAnim, _objCharaNameLine, _objProgress, _objRewardRoot, _objRewardAbility,
        _objRewardBond, _objTitleRoot, _objTalk, _objDish, _marks, _conditionIcons, _textCharaName, _textMessage,
        _textRewardType, _textTitleKind, _textStoryTitle, _infoButton, _yesButton, _noButton, _leftButton, _rightButton,
        _nullChara, _nullSpirit));
}

void CampMessageWindow::WhenCreated()
{
    // The flag is read at each tap, not when the listener is added, so SetInputIgnore works on
    // buttons that are already wired. The action is copied into the listener because it must
    // outlive this method.
    const auto tap = [this](AppButton* button, std::function<void()> action)
    {
        UIUtil::AddListener(button,
            {this, [this, action]
                {
                    if (!_inputIgnore)
                        action();
                }});
    };
    tap(_yesButton, [this] { OnClick(true); });
    tap(_noButton, [this] { OnClick(false); });
    tap(_leftButton, [this] { OnClickLeft(_setting.FieldPos); });
    tap(_rightButton, [this] { OnClickRight(_setting.FieldPos); });
    // The list is fetched at the tap, so it belongs to the story shown by then.
    tap(_infoButton, [this] { OnClickInfo(_conditionIcons.Progress().NeedCharaDatas); });
    for (AppButton* button : {_yesButton, _noButton, _leftButton, _rightButton})
        UIUtil::SetButtonSeMute(button, true); // whoever asked answers with a sound
}

// The way back comes here without passing a button listener, so it needs its own look at
// _inputIgnore.
void CampMessageWindow::Answer(bool isYes)
{
    if (!_inputIgnore)
        OnClick(isYes);
}

// ---- it comes and goes

Routine CampMessageWindow::StartIn(Setting setting)
{
    // Set before the first wait, so the window already counts as open while an old "Out" runs down
    // or the portrait loads.
    IsOpen = true;
    _inputIgnore = true;
    // StartOutNoWait may have left "Out" running. Waiting for its end keeps the old contents from
    // changing while they are still leaving.
    if (UIUtil::IsDisplayHierarchy(this))
        co_yield UIUtil::WaitForNormalizedTime(_rootAnim, "Out");
    _setting = setting;
    // A story id goes before a dish: DramaSceneId 120 with CookingId 5 looks up the story and
    // leaves the cooking record null, while 0 with 5 looks up the dish. At most one record is set
    // afterwards.
    const bool isStory = _setting.DramaSceneId > 0;
    _dramaSceneRecord = isStory ? Master().Get<MstDramaSceneRecord>().Get(_setting.DramaSceneId) : nullptr;
    _campCookingRecord = isStory ? nullptr : Master().Get<MstCampCookingRecord>().Get(_setting.CookingId);
    LoadPortrait();
    co_yield _portrait.WaitForLoad();

    UIUtil::SetDisplay(this, true);
    _portrait.Show(_campCookingRecord ? _nullSpirit : _nullChara);
    _marks.Show(_setting.WorldLayerId, _setting.CharaId, _setting.DramaSceneId);
    ShowReward();
    ShowTexts();
    ShowConditions();

    const bool isVarnel = IsOfType(_dramaSceneRecord, {MstDramaSceneTypeEnum::Varnel}); // nobody says no to that one
    UIUtil::SetDisplay(_noButton, !isVarnel);
    UIUtil::SetDisplay(_objTitleRoot, !isVarnel);
    UIUtil::SetDisplay(_destinyAnim, isVarnel);
    // The side buttons stay away during "In" and appear after it, unless the scene is of the
    // Varnel type.
    UIUtil::SetDisplay(_leftButton, false);
    UIUtil::SetDisplay(_rightButton, false);
    if (isVarnel)
    {
        UIUtil::Restart(_destinyAnim, "In");
        UIUtil::PlaySafeQueued(_destinyAnim, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
    _conditionIcons.PlayNowOpenLoop();
    co_yield UIUtil::WaitForPlayAnimation(_rootAnim, "In");
    UIUtil::SetDisplay(_leftButton, !isVarnel);
    UIUtil::SetDisplay(_rightButton, !isVarnel);
    _inputIgnore = false;
}

void CampMessageWindow::PlayOut()
{
    UIUtil::SetDisplay(this, true);
    _inputIgnore = true;
    // Hidden at once instead of leaving with the clip.
    UIUtil::SetDisplay(_objRewardAbility, false);
    UIUtil::Restart(_rootAnim, "Out");
    // StartIn shows this part for one scene type alone, so for the others there is nothing to play
    // out.
    if (UIUtil::IsDisplayHierarchy(_destinyAnim))
        UIUtil::Restart(_destinyAnim, "Out");
}

// IsOpen stays true until "Out" has ended; StartOutNoWait clears it while the clip still runs.
Routine CampMessageWindow::StartOut()
{
    PlayOut();
    co_yield UIUtil::WaitForNormalizedTime(_rootAnim, "Out");
    IsOpen = false;
}

void CampMessageWindow::StartOutNoWait()
{
    PlayOut();
    IsOpen = false;
}

// ---- what it shows

void CampMessageWindow::LoadPortrait()
{
    // The face leads to the body, and the body to the character whose name is shown. Without a
    // face there is no body either, and the portrait gets an empty face list.
    const int64_t faceId = _dramaSceneRecord ? _dramaSceneRecord->CampFaceId
                                             : FieldOf(_campCookingRecord, &MstCampCookingRecord::CharaFaceId);
    // A dish asks for the name every time, a story only when its flag isn't 0. An empty name hides
    // the line as well.
    const bool hasName = _campCookingRecord || (_dramaSceneRecord && _dramaSceneRecord->CampDisplaynameFlag != 0);
    const auto face = Master().Get<MstDramaCharaFaceRecord>().Get(faceId);
    const auto body = face ? Master().Get<MstDramaCharaBodyRecord>().Get(face->DefaultBodyId) : nullptr;
    const std::string name = hasName ? GetDisplayName(GetCharaRecord(body, Master())) : std::string();
    UIUtil::SetDisplay(_objCharaNameLine, !name.empty());
    UIUtil::SetText(_textCharaName, Text(name));
    auto faceIds = List<int64_t>::Empty();
    if (body)
        faceIds.push_back(face->Id);
    _portrait.Load(FieldOf(body, &MstDramaCharaBodyRecord::Id), faceIds);
}

void CampMessageWindow::ShowReward()
{
    // BondBig away from the Hero place shows the root and the bond part, with the bond text. At
    // the Hero place the root stays hidden whatever the type. None also picks the bond text, but
    // under a hidden root.
    const DramaRewardType type = _setting.RewardType;
    const bool isAbility = type == DramaRewardType::Ability;
    const bool isBond = type == DramaRewardType::BondSmall || type == DramaRewardType::BondBig;
    UIUtil::SetDisplay(_objRewardRoot, _setting.FieldPos != MstCampFieldPositionEnum::Hero && (isAbility || isBond));
    UIUtil::SetDisplay(_objRewardAbility, isAbility);
    UIUtil::SetDisplay(_objRewardBond, isBond);
    UIUtil::SetText(_textRewardType,
        Message::Get(isAbility ? MstMessageTypeEnum::TitleAbilityAwakening : MstMessageTypeEnum::CampRewardBondUp));
}

void CampMessageWindow::ShowTexts()
{
    const std::string message =
        _dramaSceneRecord ? _dramaSceneRecord->CampText : FieldOf(_campCookingRecord, &MstCampCookingRecord::Message);
    UIUtil::SetText(
        _textMessage, Text(StringDefine::ReplaceHeroName(message, Hub<Belongings>()->GetHeroNameInStory())));
    UIUtil::SetText(_textTitleKind,
        Text(_campCookingRecord ? GetTitleLabel(_campCookingRecord, Master())
                                : GetCampDramaTitleLabel(_dramaSceneRecord, Master())));
    // Talk and dish exclude each other, and without a cooking record it is a talk. The story title
    // needs a scene record of its own.
    UIUtil::SetDisplay(_objTalk, !_campCookingRecord);
    UIUtil::SetDisplay(_objDish, _campCookingRecord != nullptr);
    UIUtil::SetDisplay(_textStoryTitle, _dramaSceneRecord != nullptr);
    UIUtil::SetText(_textStoryTitle, Text("～" + FieldOf(_dramaSceneRecord, &MstDramaSceneRecord::TitleName) + "～"));
}

void CampMessageWindow::ShowConditions()
{
    // Clearing comes first because a dish, or a scene of another type, skips Show and would keep
    // the icons of the story before.
    _conditionIcons.Clear();
    if (IsOfType(_dramaSceneRecord, {MstDramaSceneTypeEnum::KeyChara, MstDramaSceneTypeEnum::Sub}))
        _conditionIcons.Show({.Parent = GetSceneObject(),
            .Difficulty = _setting.Difficulty,
            .WorldLayerId = _setting.WorldLayerId,
            .CharaId = _setting.CharaId,
            .DramaSceneId = _setting.DramaSceneId});
    const auto& progress = _conditionIcons.Progress();
    // Steps alone are enough for the progress part, but the info button needs somebody to list:
    // StepNumMax 3 with an empty list shows progress and no button.
    UIUtil::SetDisplay(_objProgress, progress.StepNumMax > 0 || !progress.NeedCharaDatas.empty());
    UIUtil::SetDisplay(_infoButton, !progress.NeedCharaDatas.empty());
}

} // namespace App
