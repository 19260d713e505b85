namespace demo {}
