// Every file of services joins the platform here.
import '../services/system.ts'
