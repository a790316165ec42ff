#pragma once
#include "battle/BattleNews.hpp"
#include "battle/hud/order/ActiveOrderListItem.hpp"
#include "core/util/ObjectPool.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Who acts now, and who after them: a card for everybody who is still there.
class ActiveOrderList final : public QelComponent
{
public:
    static constexpr int ActiveOrderListItemNum = 16; // there are never more cards
    static constexpr int ItemMax = 7; // in sight

    void UpdateList();
    void SetSkill(CharacterActor* attacker, const MstSkillRecord* skill); // how well it works on each of them
    bool IsStateMoveIn() const;
    bool IsMoveInAnimation() const;
    const std::vector<Handle<CharacterActor>>& CharacterActors() const { return _characterActors; } // from the left
    void Focus(const CharacterActor* characterActor);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void AfterFrame() override;
    void WhenDisabled() override { _hold.reset(); }
    void Begin();
    ActiveOrderListItem* Find(const CharacterActor* characterActor) const;
    float GetWidth() const { return _nullContents->GetRect()->GetRect().Width; }
    float GetViewWidth() const { return _scrollView->GetSceneObject()->GetRect()->GetRect().Width; }
    void ShowMark(EntityStatus* status, BattleNews::Mark mark);
    void HoldWhileMoving();
    void OpenInformation(const CharacterActor* characterActor) const;

    void OnArrowLeft() { SetNormalizedPos(Place() - GetScrollRate()); }
    void OnArrowRight() { SetNormalizedPos(Place() + GetScrollRate()); }
    void SetArrowDisplay();
    void SetNormalizedPos(float value);
    void Scroll(float share);
    float Place() const { return _scrollView->NormalizedPosition().X; }
    float GetScrollRate() const; // a page

    Ref<const Template> _prefab;
    Handle<SceneObject> _nullContents; // all the cards, of which the view shows a page
    Handle<ScrollRect> _scrollView;
    Handle<AppButton> _buttonArrowLeft, _buttonArrowRight;

    std::vector<Handle<ActiveOrderListItem>> _items; // as they came
    ObjectPool<ActiveOrderListItem> _activeOrderListItemPool;
    std::vector<Handle<CharacterActor>> _characterActors;
    bool _isMoveIn = false;
    std::optional<BattleNews::Hold> _hold; // while anybody flies in
};

} // namespace App
