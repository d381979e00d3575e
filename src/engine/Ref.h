#pragma once
#include <memory>
#include <stdexcept>
#include <type_traits>

class Node;

/// What all handles of one node share; made by the node.
struct NodeMark {
  bool cleaned = false;  // the node got "cleanup"
  bool gone = false;     // its memory is free
};

/// Holds a node without owning it. Tests empty from the node's clean-up on, still works until the frame ends, and throws after that.
template <class T = Node> class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* node) : node_(node), mark_(node ? node->mark() : nullptr) {}
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>> Ref(const Ref<U>& other) : node_(other.node_), mark_(other.mark_) {}

  explicit operator bool() const { return mark_ && !mark_->cleaned && !mark_->gone; }
  T* operator->() const { return &checked(); }
  T& operator*() const { return checked(); }
  /// The node, or nothing when the handle tests empty.
  T* get() const { return *this ? node_ : nullptr; }
  /// The same node as another kind; empty when it is not of that kind.
  template <class U> Ref<U> as() const { return Ref<U>(dynamic_cast<U*>(get())); }
  bool operator==(const Ref& other) const { return get() == other.get(); }
  bool operator==(const T* other) const { return get() == other; }

 private:
  template <class U> friend class Ref;
  T& checked() const {
    if (!mark_ || mark_->gone) throw std::logic_error(mark_ ? "a node is used after its end" : "an empty handle is used");
    return *node_;
  }
  T* node_ = nullptr;
  std::shared_ptr<NodeMark> mark_;
};
