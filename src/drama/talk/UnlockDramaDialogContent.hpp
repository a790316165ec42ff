#pragma once
#include "dialogs/Dialog.hpp"
#include "drama/portrait/DramaCharaManager.hpp"

namespace App
{

// Somebody has something to say: a bond story can be read from now on.
class UnlockDramaDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        int64_t CharaId = 0, DramaSceneId = 0;
    };
    static Routine Open(int64_t charaId, int64_t dramaSceneId);

    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_titleBondStory, _titleAbilityChance, _message, _nullCharaRoot, _objAnother));
    }

    void WhenDestroyed() override;
    void ShowChara(int64_t charaId);
    void OnLoaded(Ref<DramaCharaManager::IDramaCharaPrefab> prefab);

    Handle<Label> _titleBondStory, _titleAbilityChance, _message;
    Handle<SceneObject> _nullCharaRoot; // where the portrait stands
    Handle<SceneObject> _objAnother; // the story belongs to the town's other answer

    Ref<DramaCharaManager::IDramaCharaPrefab> _dramaCharaPrefab;
    Handle<DramaCharaAnimation> _dramaChara;
};

} // namespace App
