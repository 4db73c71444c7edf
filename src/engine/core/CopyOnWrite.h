#pragma once
#include <atomic>
#include <utility>

namespace engine {

/// A value on the heap that copies share until one of them changes it. Different threads may use different copies.
template <class T> class CopyOnWrite {
public:
    explicit CopyOnWrite(T value) : _block(new Block{std::move(value)}) {}
    CopyOnWrite(const CopyOnWrite& other) : _block(other.ShareOrCopy()) {}
    CopyOnWrite(CopyOnWrite&& other) noexcept : _block(std::exchange(other._block, nullptr)) {}
    CopyOnWrite& operator=(CopyOnWrite other) noexcept {
        std::swap(_block, other._block);
        return *this;
    }
    ~CopyOnWrite() {
        if (_block && _block->owners.fetch_sub(1, std::memory_order_acq_rel) == 1) delete _block;
    }
    bool operator==(const CopyOnWrite& other) const {
        return _block == other._block || _block->value == other._block->value;
    }

    const T& Read() const { return _block->value; }
    /// For one change; the reference must not be kept.
    T& Write() {
        if (_block->owners.load(std::memory_order_acquire) > 1) *this = CopyOnWrite(_block->value);
        return _block->value;
    }
    /// For a reference that is kept. From then on each copy gets a value of its own, which changes through the
    /// reference do not reach.
    T& Lend() {
        Write();
        _block->isLent = true;
        return _block->value;
    }

private:
    struct Block {
        T value;
        std::atomic<int> owners = 1;
        bool isLent = false;
    };

    Block* ShareOrCopy() const {
        if (!_block) return nullptr;  // its value was moved away
        if (_block->isLent) return new Block{_block->value};
        _block->owners.fetch_add(1, std::memory_order_relaxed);
        return _block;
    }

    Block* _block;
};

}  // namespace engine
