#include "game/features/hangar/offers/FreeUnitButton.h"

#include "game/features/hangar/offers/VehicleOffersController.h"

using Novaru::SubCore::SpecialOffers::VehicleOffersController;

COMPONENT(FreeUnitButton);

void FreeUnitButton::AddButtons() { Listen<&FreeUnitButton::OnRecieveFreeTank>("btnRecieveFreeTank"); }

void FreeUnitButton::OnRecieveFreeTank() { VehicleOffersController::Instance->OnRecieveFreeVehicleClick(); }
