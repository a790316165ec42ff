/*
 * Opens a modal dialog telling that a story is unlocked, with texts chosen from the master data
 * and a portrait that arrives later. Open hands both ids to the content, Initialize fills in the
 * texts and asks for the portrait, and OnLoaded builds it when the prefab is there. The dialog is
 * complete without the portrait, so each step towards it may give up quietly. What was built and
 * requested is given back in WhenDestroyed.
 */
#include "drama/talk/UnlockDramaDialogContent.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(UnlockDramaDialogContent)

Routine UnlockDramaDialogContent::Open(int64_t charaId, int64_t dramaSceneId)
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_01);
    const auto setting = MakeRef<Dialog::Setting>("", "drama/UnlockDramaDialogContent");
    setting->EnableHeader = false;
    // The button's own sound is muted because OnClick plays the tap sound.
    setting->ButtonInfos[Dialog::ButtonType::Ok] = {.Text = Message::Get(MstMessageTypeEnum::Ok), .Mute = true};
    setting->OnClick = {Always, [](Dialog::ButtonType) { AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Tap); }};
    setting->InitializeContent<UnlockDramaDialogContent>(Setting{charaId, dramaSceneId});
    return DialogManager::OpenModal(setting);
}

void UnlockDramaDialogContent::Initialize(Setting setting)
{
    using Type = MstMessageTypeEnum;
    const auto& master = Master();
    const auto scene = master.Get<MstDramaSceneRecord>().Get(setting.DramaSceneId);
    const auto chara = master.Get<MstCharaRecord>().Get(setting.CharaId);
    const auto keyChara = scene ? master.Get<MstCharaRecord>().Get(scene->KeyCharaId) : nullptr;
    // A key character on the scene decides the kind: an id of 0 gives the bond story title, any
    // other the ability title. A scene that isn't found counts as a bond story.
    const bool isAbilityChance = scene && scene->KeyCharaId != 0;
    UIUtil::SetDisplay(_titleBondStory, !isAbilityChance);
    UIUtil::SetDisplay(_titleAbilityChance, isAbilityChance);
    UIUtil::SetText(_titleAbilityChance, Message::Get(Type::TitleAbilityReleaseChance));
    UIUtil::SetText(_titleBondStory, Message::Get(Type::TitleBondDramaUnlock));

    const std::string name = FieldOf(chara, &MstCharaRecord::DisplayName);
    // The key character's name fills the first place in the text, the speaking character's the
    // other two. The hero's text takes no name.
    if (isAbilityChance)
        UIUtil::SetText(_message,
            Message::Get(
                Type::BondDramaUnlockAndAbilityChance, {FieldOf(keyChara, &MstCharaRecord::DisplayName), name, name}));
    else if (IsHero(chara))
        UIUtil::SetText(_message, Message::Get(Type::BondDramaUnlockHero));
    else
        UIUtil::SetText(
            _message, Message::Get(Type::BondDramaUnlock, {Hub<Belongings>()->GetCharacterName(setting.CharaId, 0)}));
    UIUtil::SetDisplay(
        _objAnother, IsDramaReleaseOnlyAnother(scene, master, MstDramaSceneConditionTypeEnum::OpenMapPlace));
    ShowChara(setting.CharaId);
}

void UnlockDramaDialogContent::ShowChara(int64_t charaId)
{
    const auto& master = Master();
    const auto bodies = master.Get<MstDramaCharaBodyRecord>();
    const auto body = GetRecordByCharaId(bodies, charaId, MstDramaCharaBodyTypeEnum::Up);
    // The face is looked up under the body that shares its faces, which may be another one, while
    // the prefab is requested with the character's own body. Without a body or a face no portrait
    // is requested.
    const auto face = body ? GetFaceFirstRecord(master.Get<MstDramaCharaFaceRecord>(),
                                 GetFaceShareBodyId(bodies, body->Id), MstDramaCharaFaceTypeEnum::Default)
                           : nullptr;
    if (face)
        _dramaCharaPrefab = DramaCharaManager::Instance()->GetDramaChara(
            body->Id, std::vector<int64_t>{face->Id}, {this, &UnlockDramaDialogContent::OnLoaded});
}

void UnlockDramaDialogContent::OnLoaded(Ref<DramaCharaManager::IDramaCharaPrefab> prefab)
{
    // ShowChara asked for exactly one face, so the first is the one wanted.
    const int64_t faceId = prefab->FaceIds().front();
    // A failed load leaves the handle null, and the dialog stays without a portrait.
    _dramaChara = prefab->IsLoaded() ? prefab->Build(faceId, _nullCharaRoot) : nullptr;
    if (!_dramaChara)
        return;
    _dramaChara->Setup(faceId);
    _dramaChara->SetVisible(true);
}

void UnlockDramaDialogContent::WhenDestroyed()
{
    // The portrait goes before the prefab it was built from. If the dialog closes before loading
    // has ended, there is only the prefab to release.
    if (_dramaChara)
        _dramaChara->GetSceneObject()->Destroy();
    if (_dramaCharaPrefab)
        _dramaCharaPrefab->Release();
}

} // namespace App
