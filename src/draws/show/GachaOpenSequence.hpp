#pragma once
#include "core/SequenceManager.hpp"
#include "dialogs/Screen.hpp"
#include "draws/GachaManager.hpp"
#include "draws/show/GachaResultListItem.hpp"
#include "engine/Scene.hpp"
#include "kit/Rows.hpp"

namespace App
{

// Shows what a draw has brought, over the scene that asked for it: GachaManager::Open
class GachaOpenSequence final : public Screen
{
public:
    static Handle<GachaOpenSequence> Instance() { return Scene::FindComponent<GachaOpenSequence>(); }
    bool IsEnd() const { return _isEnd; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override { _isEnd = true; }

    Handle<SceneObject> _listItemRoot, _secondRope;
    Ref<const Template> _listItemTemplate;
    Handle<AppButton> _backButton;

    Rows<GachaResultListItem> _resultListItems;
    bool _isEnd = false;
};

} // namespace App
