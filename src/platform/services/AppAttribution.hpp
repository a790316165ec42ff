#pragma once
#include "platform/purchase/AppPurchase.hpp"

// Tells whoever counts installations what came of one. Nothing before the first login.
namespace App::AppAttribution
{

void Initialize(bool isRegisterUser); // with it, that the account is new
void CompleteTutorial();
void PurchaseView();
void Purchase(const std::string& productId, const AppPurchase::Product& product);

} // namespace App::AppAttribution
