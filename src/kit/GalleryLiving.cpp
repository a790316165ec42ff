/*
 * Puts a talking person, a weapon model, a spirit and a figure on one screen. WhenCreated connects
 * the buttons, and WhenStarted makes the models if somebody is logged in. ShowWeapon then runs
 * once by itself and again for each tap on the next button.
 */
#include "art/living/CharaInfoSpine.hpp"
#include "art/living/SpiritLoader.hpp"
#include "art/models/CommonWeaponModel.hpp"
#include "art/models/SimpleCharacter.hpp"
#include "data/rules/QueryContext.hpp"
#include "dialogs/TaskComponent.hpp"
#include "records/user/chara.hpp"

namespace App
{

// Who and what moves on screens, in the scene that shows every widget: somebody who talks when they are tapped, a
// weapon, a Glim, a figure. All of it comes after a login.
class GalleryLiving final : public TaskComponent
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_person, _talkButton, _stillButton, _weaponStage, _weapon, _nextButton, _glim, _figure));
    }
    void WhenCreated() override
    {
        UIUtil::AddListener(_talkButton, {this, [this] { _person->PlayVoice(); }});
        // The flag is turned over first and its new value passed on, so the first tap sends false
        // and the second true.
        UIUtil::AddListener(_stillButton, {this, [this] { _person->ChangeDispMode(_isAlive = !_isAlive); }});
        OnTap(_nextButton, {this, &GalleryLiving::ShowWeapon});
    }
    void WhenStarted() override
    {
        if (!QueryContext().Player->IsLogin())
            return;
        _person->Initialize(MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1101200, .ImageId = 11012003}),
            SpineManager::Type::Normal);
        _stage = Instantiate<CommonWeaponModel>(_weaponStage);
        _spirit.Load(40003, 3, _glim, false);
        (new SceneObject("Character1101200", _figure))->Add<SimpleCharacter>()->Initialize(1101200, 3000);
        // Comes last because ShowWeapon uses both _stage and the SimpleCharacter made above.
        Do({this, &GalleryLiving::ShowWeapon});
    }
    void WhenDestroyed() override
    {
        // The stage was made without a parent, so it is destroyed here explicitly. The handle is
        // empty if there was no login.
        if (_stage)
            _stage->GetSceneObject()->Destroy();
    }

    Routine ShowWeapon()
    {
        // Goes from 1 to 10 and back to 1, so the ids run from 1000 to 10000. The starting 0 makes
        // the first weapon 1000.
        _category = _category % 10 + 1;
        _stage->Initialize(_category * 1000);
        // Looks again each frame, and the picture is taken only once the model is ready.
        while (!_stage->Ready())
            co_yield Frame();
        _weapon->SetPicture(_stage->GetRenderTexture()->Show());
        _weapon->SetEnabled(true);
        _figure->GetInChildren<SimpleCharacter>()->PlayAnimation(MstMotionStyleTypeEnum::Behavior);
    }

    Handle<CharaInfoSpine> _person;
    Handle<AppButton> _talkButton, _stillButton, _nextButton;
    Ref<const Template> _weaponStage;
    Handle<Image> _weapon;
    Handle<SceneObject> _glim, _figure;

    Handle<CommonWeaponModel> _stage;
    SpiritLoader _spirit;
    int64_t _category = 0;
    bool _isAlive = true;
};

HOVRA_COMPONENT(GalleryLiving)

} // namespace App
