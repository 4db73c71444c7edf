#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"

class Bank;
class BankData;
class BankLot;
class ProfileInfo;

/// Puts the lot of the profile's flash sale in front of its row, with a countdown, until the sale ends.
class BankFlashSale : public engine::Component {
public:
    void CheckFlashSale();

protected:
    void OnFrame() override;

private:
    void RemoveLot();

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<BankData> _bankData;
    engine::Ref<Bank> _bank;
    engine::Template _bankLotFlashSalePrefab;

    std::string _flashSaleUnibillId;
    UnixTimeStamp _flashSaleEndtime;
    engine::Ref<BankLot> _saleLot;
    Novaru::Core::Prices::Common::PriceCurrency _currency{};
};
