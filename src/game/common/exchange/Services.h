#pragma once
/// The two brokers, for headers that only inject them.
namespace Novaru::Exchange {

class IMessageBrokerGlobal;
class IMessageBrokerHangar;

}  // namespace Novaru::Exchange
